import { error } from '@/foundation/logs/errors';
import type { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { log } from '../log';

interface Held<Device> {
  list: readonly Device[];
  atMs: number;
}

interface Source<Device> {
  /** Under which the lists of all businesses lie, and the name of each there. */
  preference: ApplicationPreference;
  field: 'devices' | 'displays';
  retrieve(businessId: number): Promise<Device[]>;
}

const FRESH_MS = 60_000;

/**
 * The devices of each business, which a payment must not wait for. A known list is answered at once, over restarts and
 * without a network, and asked for anew behind the caller when it is older than a minute.
 */
export class RecordCache<Device extends { id?: unknown; businessId?: unknown; status?: unknown }> {
  private held = new Map<number, Held<Device>>();
  private loading: Promise<void> | null = null;
  private readonly asking = new Map<number, Promise<unknown>>();

  constructor(private readonly source: Source<Device>) {}

  private load = () => (this.loading ??= this.restore());

  private async restore() {
    const { preference, field } = this.source;
    try {
      const stored = JSON.parse((await DatabaseManager.getInstance().getPreference(preference)) ?? '{}');
      for (const [id, value] of Object.entries<any>(stored))
        if (Number.isFinite(Number(id)) && Array.isArray(value?.[field]))
          this.held.set(Number(id), { list: value[field], atMs: value.atMs ?? 0 });
    } catch (failure) {
      error('PaymentManager/restore cached devices', failure);
    }
  }

  private save() {
    const { preference, field } = this.source;
    const all = [...this.held].map(([id, { list, atMs }]) => [id, { [field]: list, atMs }]);
    DatabaseManager.getInstance()
      .setPreference(preference, JSON.stringify(Object.fromEntries(all)))
      .catch(failure => error('PaymentManager/save cached devices', failure));
  }

  private set(businessId: number, list: readonly Device[]) {
    this.held.set(businessId, { list, atMs: Date.now() });
    this.save();
  }

  /** Never fails: without an answer, a sale goes on without them. */
  get = async (businessId: number): Promise<Device[]> => {
    await this.load();
    const held = this.held.get(businessId);
    if (held) {
      if (Date.now() - held.atMs >= FRESH_MS) void this.ask(businessId).catch(() => {});
      return [...held.list];
    }
    try {
      await this.ask(businessId);
    } catch (failure) {
      log(`${this.source.field} failed`, { businessId, message: String((failure as Error).message) });
    }
    return [...(this.held.get(businessId)?.list ?? [])];
  };

  private ask(businessId: number) {
    const asked =
      this.asking.get(businessId) ??
      this.source
        .retrieve(businessId)
        .then(list => this.set(businessId, list))
        .finally(() => this.asking.delete(businessId));
    this.asking.set(businessId, asked);
    return asked;
  }

  /** The next one who asks waits for the server. */
  invalidate = async (businessId: number) => {
    await this.load();
    if (this.held.delete(businessId)) this.save();
  };
}
