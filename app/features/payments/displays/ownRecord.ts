import { ConnectionManager } from '@/api/ConnectionManager';
import { DisplaysApi } from '@/api/displays';
import { isRefused } from '@/foundation/attempts';
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import { backend } from '@/platform/backend';

export interface OwnRecord {
  id: number;
  status?: string | null;
  [field: string]: unknown;
}

interface Host {
  /** As somebody in the back office, or a till, has just left it. */
  changed(record: OwnRecord): Promise<unknown>;
  /** It was deleted: the device has no job any more. */
  gone(record: OwnRecord): unknown;
  /** It was put out of service: whoever works there is signed out. */
  deactivated(): Promise<unknown>;
}

const AGAIN_MS = 30_000;

/** Follows the record of a device that takes payments or faces customers, for as long as it has that job. */
export class OwnRecordListener {
  private stop: (() => void) | null = null;
  private again: ReturnType<typeof setTimeout> | null = null;
  private path = '';

  constructor(private readonly host: Host) {}

  isListening = () => this.stop !== null;

  listen(collection: 'paymentDevices' | 'customerDisplays', record: OwnRecord) {
    const path = `${collection}/${record.id}`;
    if (this.stop && this.path === path) return;
    this.release();
    this.path = path;
    const report = (failure: unknown) => error('PaymentManager/onSnapshot', failure);
    const lost = (failure: unknown) => {
      error('PaymentManager/paymentDeviceSessionSubscription retry', failure);
      this.stop = null;
      this.again = setTimeout(() => this.listen(collection, record), AGAIN_MS);
      void this.askWhy();
    };
    this.stop = backend.documents.listen(
      path,
      ({ data }) => {
        if (!data) this.host.gone(record);
        else if (data.status === 'inactive') this.host.deactivated().catch(report);
        else this.host.changed(data as OwnRecord).catch(report);
      },
      lost,
    );
  }

  /** Whoever has set the device up may have left the team: then somebody else has to sign in. */
  private async askWhy() {
    const client = ConnectionManager.getInstance(DisplaysApi);
    try {
      await client.retrievePaymentDevices(session().getOwner()?.businessId);
    } catch (refusal) {
      if (isRefused(refusal)) client.markSessionLost();
    }
  }

  release() {
    this.stop?.();
    this.stop = null;
    if (this.again) clearTimeout(this.again);
    this.again = null;
  }
}
