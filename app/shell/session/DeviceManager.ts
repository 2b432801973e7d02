import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { device } from '@/platform/device';
import { terminalHardware } from '@/platform/terminal';

/** Whose service tells the number; each maker hides it from all others. */
type DeviceInfoType = 'sunmi' | 'brisolt' | 'poynt';

/** Reads the number that the maker has given this hardware. A card terminal inside is known to the cloud by it. */
export class DeviceManager {
  private static instance: DeviceManager | null = null;
  static getInstance() {
    return (DeviceManager.instance ??= new DeviceManager());
  }

  private initialized = false;

  private constructor() {
    opsLog(LogAction.HARDWARE, 'devicemanager_initialized');
  }

  getDeviceInfoType(sunmi: boolean, s1f2: boolean, poynt = false): DeviceInfoType | null {
    if (device.profile().platform !== 'android') return null;
    if (sunmi) return 'sunmi';
    if (s1f2) return 'brisolt';
    return poynt ? 'poynt' : null;
  }

  /** The maker's service starts once, and stays. */
  initializeService(sunmi: boolean, s1f2: boolean, poynt = false) {
    const kind = this.getDeviceInfoType(sunmi, s1f2, poynt);
    if (!kind || this.initialized) return;
    opsLog(LogAction.HARDWARE, 'devicemanager_initializeservice', { kind });
    terminalHardware.informationModule()?.initializeService(kind, null);
    this.initialized = true;
  }

  /** Null where there is none, or nobody tells it. Never fails. */
  async getSerialNumber(sunmi: boolean, s1f2: boolean, poynt = false): Promise<string | null> {
    try {
      const module = this.getDeviceInfoType(sunmi, s1f2, poynt) && terminalHardware.informationModule();
      if (!module) return device.profile().serialNumber;
      this.initializeService(sunmi, s1f2, poynt);
      return await new Promise(resolve => module.getSerialNumber(answer => resolve(answer?.serialNumber || null)));
    } catch (failure) {
      opsLog(LogAction.HARDWARE, 'devicemanager_getspecialserialnumber', { error: String(failure) });
      return null;
    }
  }
}
