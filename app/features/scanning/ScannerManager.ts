import { EventManager, EventType } from '@/foundation/EventManager';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { scanner } from '@/platform/scanner';

/** Hands what the device's scanner reads to the screen in front. */
export class ScannerManager {
  private static instance: ScannerManager | null = null;
  static getInstance() {
    return (ScannerManager.instance ??= new ScannerManager());
  }

  private stop?: () => void;

  initialize() {
    const events = EventManager.getInstance();
    this.stop ??= scanner.listen({
      isWanted: () => events.hasSubscriber(EventType.SCANNER_RECEIVE_CHANGED),
      onCode: code => {
        // Codes open doors: no log shows one.
        opsLog(LogAction.HARDWARE, 'scanner_receive');
        events.dispatchEvent(EventType.SCANNER_RECEIVE_CHANGED, { code });
      },
    });
  }

  release() {
    this.stop?.();
    this.stop = undefined;
  }
}
