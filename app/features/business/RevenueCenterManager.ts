import { ConnectionManager } from '@/api/ConnectionManager';
import { EntityOptionsApi } from '@/api/entityOptions';
import type { RevenueCenter } from '@/models/business/RevenueCenter';
import { upsertById } from '@/models/lists';

type Id = number | null | undefined;
type Centers = RevenueCenter[];

/** What a record says of the centre that it was booked to. */
interface Booked {
  revenueCenter?: { name?: unknown } | null;
  revenueCenterName?: unknown;
}

/** The revenue centres of each business, asked for once while the application runs. */
export class RevenueCenterManager {
  private static instance: RevenueCenterManager | null = null;
  static getInstance() {
    return (RevenueCenterManager.instance ??= new RevenueCenterManager());
  }

  private cache = new Map<number, Centers>();
  private pending = new Map<number, Promise<Centers>>();

  /** Whoever asks while a request is running shares it, unless the list may lack something. */
  load(businessId: number, force = false): Promise<Centers> {
    const known = this.cache.get(businessId);
    if (known && !force) return Promise.resolve(known);
    const running = this.pending.get(businessId);
    if (running && !force) return running;
    const request = this.request(businessId).finally(() => {
      if (this.pending.get(businessId) === request) this.pending.delete(businessId);
    });
    this.pending.set(businessId, request);
    return request;
  }

  private async request(businessId: number) {
    const centers = await ConnectionManager.getInstance(EntityOptionsApi).retrieveRevenueCenters(businessId);
    this.cache.set(businessId, centers);
    return centers;
  }

  /** Null for a business whose centres nobody has asked for. */
  getCached(businessId: Id): Centers | null {
    return (businessId && this.cache.get(businessId)) || null;
  }

  findName(centers: Centers | null, id: Id) {
    return centers?.find(center => center.id === id)?.name?.trim() || null;
  }

  /** How people call the centre that a record was booked to; null when nobody can say. */
  async resolveName(businessId: Id, id: Id, record: Booked | null): Promise<string | null> {
    const own = [record?.revenueCenter?.name, record?.revenueCenterName].find(name => typeof name === 'string');
    if (own?.trim()) return own.trim();
    if (!id || id < 0) return null;
    const known = this.findName(this.getCached(businessId), id);
    if (known || !businessId) return known;
    // It may have been opened on another device.
    return this.load(businessId, true).then(
      centers => this.findName(centers, id),
      () => null,
    );
  }

  /** A centre that was just saved, for lists that are known already. */
  upsert(center: RevenueCenter) {
    const known = this.getCached(center.businessId);
    if (known) this.cache.set(center.businessId!, upsertById(known, center));
  }
}
