/*
 * Reaches the device's USB module for the rest of the application and turns a printer's stored
 * reference into an endpoint that is attached now. The module is looked up at every use, so each
 * method fails by itself where there is none. For a printer, the order is to resolve the
 * reference, obtain host permission for the `deviceId` found, and then send the bytes.
 */
import { usbHardware } from '.';
import type { HostDevice, HostEndpoint, SerialOptions, UsbModule } from './contract';

const NEW_FORM = /^USB_HOST_VPID:(\d+):(\d+):(\d+):(\d+)$/;
/** Names a device by a number that changes whenever it is plugged in. */
const OLD_FORM = /^USB_HOST:(\d+):(\d+):(\d+)$/;

const isOffered = ({ interfaces }: HostDevice, { interfaceIndex, endpointAddress }: HostEndpoint) =>
  interfaces.some(
    one =>
      one.interfaceIndex === interfaceIndex &&
      one.endpoints.some(({ address, bulkOut }) => bulkOut && address === endpointAddress),
  );

/** The device's USB sockets, with what can be plugged into them: printers and card terminals. */
export class UsbManager {
  private static instance: UsbManager | null = null;
  static getInstance() {
    return (UsbManager.instance ??= new UsbManager());
  }

  /**
   * Throws without a module. The methods read it inside async functions, so callers get a rejected
   * promise.
   */
  private get module(): UsbModule {
    const module = usbHardware.usbModule();
    if (!module) throw new Error('This device offers no USB access');
    return module;
  }

  listDevices = async () => this.module.listDevices();
  listHostDevicesWithEndpoints = async () => this.module.listHostDevicesWithEndpoints();
  tryRequestPermission = async (deviceId: number) => this.module.tryRequestPermission(deviceId);
  tryRequestHostPermission = async (deviceId: number) => this.module.tryRequestHostPermission(deviceId);

  /** The device asks the person; nobody tells when she has answered. */
  waitForPermission = (deviceId: number, timeoutMs: number, pollMs: number) =>
    this.wait(() => this.module.hasPermission(deviceId), timeoutMs, pollMs);
  waitForHostPermission = (deviceId: number, timeoutMs: number, pollMs: number) =>
    this.wait(() => this.module.hasHostPermission(deviceId), timeoutMs, pollMs);

  openSerialSession = async (deviceId: number, options: SerialOptions) =>
    this.module.openSerialSession(deviceId, options);

  /** The attached device that a printer's reference means. */
  resolveHostBulkOutReference = async (reference: string): Promise<HostEndpoint | null> => {
    const isNew = NEW_FORM.test(reference);
    // “USB_HOST_VPID:11:22:0:1” gives [11, 22, 0, 1] and “USB_HOST:7:0:1” gives [7, 0, 1]. The
    // last two are interface and endpoint in both forms; what precedes them identifies the device.
    const numbers = (NEW_FORM.exec(reference) ?? OLD_FORM.exec(reference))?.slice(1).map(Number);
    if (!numbers) return null;
    const [interfaceIndex, endpointAddress] = numbers.slice(-2);
    const endpointOf = ({ deviceId }: HostDevice) => ({ deviceId, interfaceIndex, endpointAddress });
    // Matching numbers are not enough: the device must also offer that endpoint for bulk output.
    // Of several equal devices, the first listed is taken.
    const device = (await this.listHostDevicesWithEndpoints()).find(
      one =>
        (isNew ? one.vendorId === numbers[0] && one.productId === numbers[1] : one.deviceId === numbers[0]) &&
        isOffered(one, endpointOf(one)),
    );
    return device ? endpointOf(device) : null;
  };

  hostBulkTransferOut = async (deviceId: number, interfaceIndex: number, endpointAddress: number, data: Uint8Array) =>
    this.module.hostBulkTransferOut(deviceId, interfaceIndex, endpointAddress, data);

  private async wait(isGranted: () => Promise<boolean>, timeoutMs: number, pollMs: number) {
    // Pauses before each check, so even access granted already takes one `pollMs`. The deadline is
    // tested before the pause: with 1,000 and 300 the checks come at about 300, 600, 900 and 1,200
    // ms. A timeout of 0 gives false without a check.
    for (const end = Date.now() + timeoutMs; Date.now() < end; ) {
      await new Promise(resolve => setTimeout(resolve, pollMs));
      if (await isGranted()) return true;
    }
    return false;
  }
}
