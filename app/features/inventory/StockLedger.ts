import { newUuid } from '@/foundation/uuid';
import { sumOf } from '@/models/amounts';
import { Inventory, InventoryType } from '@/models/inventory/Inventory';
import type { InventoryBin } from '@/models/inventory/InventoryBin';
import { InventoryMovement } from '@/models/inventory/InventoryMovement';
import type { Stock } from '@/models/inventory/Stock';
import { getDefaultPlace, type Warehouse } from '@/models/inventory/Warehouse';

/** Where somebody looks: everywhere, in a warehouse, or on one of its shelves. */
export interface Spot {
  warehouseId: number | null;
  binId: number | null;
}
export const EVERYWHERE: Spot = { warehouseId: null, binId: null };

/** More or less of an item in one place, which is not saved yet. */
export interface Adjustment {
  itemId: number;
  warehouseId: number;
  binId: number | null;
  delta: number;
}

type Amounts = Pick<Stock, 'itemId' | 'warehouseId' | 'inventoryBinId' | 'quantity'>;

const exact = (amount: number) => Number(amount.toFixed(9));
const keyOf = ({ itemId, warehouseId, binId }: Adjustment) => `${itemId} ${warehouseId} ${binId}`;
const isWithin = ({ warehouseId, binId }: Spot, place: { warehouseId: number | null; binId: number | null }) =>
  (warehouseId === null || warehouseId === place.warehouseId) && (binId === null || binId === place.binId);

/** Rows that are drawn together ask together, and nobody waits longer for it. */
const GATHER_MS = 30;
const MOST_AT_ONCE = 100;

interface LedgerHost {
  /** Asks for everything that lies anywhere of these items. */
  read(itemIds: number[]): Promise<readonly Amounts[]>;
  failed(failure: unknown): void;
}

/**
 * What there is of each item, with the corrections that somebody has made on screen and not saved. Of thousands of items
 * it asks only for those that somebody looks at.
 */
export class StockLedger {
  private readonly held = new Map<number, Amounts[]>();
  private readonly pending = new Map<string, Adjustment>();
  private readonly watchers = new Set<() => void>();
  private wanted = new Set<number>();
  private asked = new Set<number>();

  constructor(private readonly host?: LedgerHost) {}

  /** Calls whenever something has changed here. */
  watch(changed: () => void) {
    this.watchers.add(changed);
    return () => void this.watchers.delete(changed);
  }
  private tell() {
    for (const changed of [...this.watchers]) changed();
  }

  knows = (itemId: number) => this.held.has(itemId);

  want(itemId: number) {
    if (!this.host || this.asked.has(itemId)) return;
    this.asked.add(itemId);
    if (!this.wanted.size) setTimeout(this.ask, GATHER_MS);
    this.wanted.add(itemId);
  }

  private ask = async () => {
    const ids = [...this.wanted];
    this.wanted = new Set();
    const { asked } = this;
    for (let at = 0; at < ids.length; at += MOST_AT_ONCE) {
      const some = ids.slice(at, at + MOST_AT_ONCE);
      try {
        const stocks = await this.host!.read(some);
        // Another answer is on its way by now.
        if (asked === this.asked) this.load(some, stocks);
      } catch (failure) {
        for (const id of some) asked.delete(id);
        this.host!.failed(failure);
        return;
      }
    }
  };

  /** What is shown stays until it is known anew. */
  renew() {
    this.asked = new Set();
    this.tell();
  }

  load(itemIds: readonly number[], stocks: readonly Amounts[]) {
    for (const id of itemIds) this.held.set(id, []);
    for (const one of stocks) this.held.get(one.itemId!)?.push(one);
    this.tell();
  }

  get adjustments() {
    return [...this.pending.values()];
  }

  quantityOf(itemId: number, spot: Spot = EVERYWHERE): number {
    const held = (this.held.get(itemId) ?? []).filter(({ warehouseId, inventoryBinId }) =>
      isWithin(spot, { warehouseId, binId: inventoryBinId }),
    );
    const changes = this.pending.size
      ? this.adjustments.filter(one => one.itemId === itemId && isWithin(spot, one))
      : [];
    return exact(sumOf(held, ({ quantity }) => quantity) + sumOf(changes, ({ delta }) => delta));
  }

  private add(adjustment: Adjustment) {
    const key = keyOf(adjustment);
    const delta = exact((this.pending.get(key)?.delta ?? 0) + adjustment.delta);
    if (delta) this.pending.set(key, { ...adjustment, delta });
    else this.pending.delete(key);
  }

  /**
   * Changes what a warehouse has. What comes goes onto the shelf where the item lies, else onto the first one; what goes
   * is taken from shelf after shelf, so that none falls below nothing.
   */
  change(itemId: number, { id, inventoryBins }: Warehouse, binId: number | null, delta: number) {
    const warehouseId = id!;
    const bins: (InventoryBin | null)[] = [...(inventoryBins ?? [])].sort(
      (one, other) => (other.priority ?? -1) - (one.priority ?? -1),
    );
    const amountOn = (bin: InventoryBin | null) => this.amountOn(itemId, warehouseId, bin?.id ?? null);
    const places = [...bins, null].filter(bin => amountOn(bin) > 0);
    if (binId !== null) this.add({ itemId, warehouseId, binId, delta });
    else if (delta > 0) {
      const place = places[0] ?? (places.length ? null : getDefaultPlace(inventoryBins));
      this.add({ itemId, warehouseId, binId: place?.id ?? null, delta });
    } else {
      let left = -delta;
      for (const place of places) {
        const taken = Math.min(left, amountOn(place));
        this.add({ itemId, warehouseId, binId: place?.id ?? null, delta: -taken });
        left = exact(left - taken);
      }
      if (left) this.add({ itemId, warehouseId, binId: null, delta: -left });
    }
    this.tell();
  }

  private amountOn(itemId: number, warehouseId: number, binId: number | null) {
    const isHere = (one: { warehouseId: number | null }, bin: number | null) =>
      one.warehouseId === warehouseId && bin === binId;
    const held = (this.held.get(itemId) ?? []).filter(one => isHere(one, one.inventoryBinId));
    const changes = this.adjustments.filter(one => one.itemId === itemId && isHere(one, one.binId));
    return exact(sumOf(held, ({ quantity }) => quantity) + sumOf(changes, ({ delta }) => delta));
  }

  discard() {
    this.pending.clear();
    this.tell();
  }

  /** These have been saved; what was changed meanwhile stays. */
  settle(saved: readonly Adjustment[]) {
    for (const one of saved) this.add({ ...one, delta: -one.delta });
    this.tell();
  }
}

/**
 * The corrections as a count: what there is by now, with what somebody has added or taken away. A count without a shelf is
 * about the whole warehouse, so it comes after those of its shelves.
 */
export function countOf(adjustments: readonly Adjustment[], fresh: StockLedger, priceOf: (itemId: number) => number) {
  const lines = [...adjustments].sort((one, other) => Number(one.binId === null) - Number(other.binId === null));
  const inventoryMovements = lines.map(({ itemId, warehouseId, binId, delta }) => {
    const all = adjustments.filter(one => one.itemId === itemId && one.warehouseId === warehouseId);
    const change = binId === null ? sumOf(all, one => one.delta) : delta;
    return new InventoryMovement().copyWith({
      ...{ reference: newUuid(), itemId, warehouseId, inventoryBinId: binId },
      balanceQuantity: Math.max(0, exact(fresh.quantityOf(itemId, { warehouseId, binId }) + change)),
      cost: priceOf(itemId),
    });
  });
  return new Inventory().copyWith({ type: InventoryType.OPENING_BALANCE, inventoryMovements });
}
