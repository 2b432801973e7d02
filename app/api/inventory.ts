/*
 * Manages warehouses and their bins, the lots of an item, inventory documents with their
 * movements, and the stock on hand. Reads turn answers into models; writes first cut a model down
 * to the fields that one of the record helpers names, while ids go into the address. Bins are
 * addressed through their warehouse and lots through their item, so callers need the parent's id
 * as well. A supplier's paper takes a longer way: it is uploaded, comes back as a draft, and needs
 * a separate call to be stored.
 */
import { writeDay } from '@/foundation/format/readDate';
import { buildQueryString } from '@/foundation/requests';
import { Inventory, type InventoryType } from '@/models/inventory/Inventory';
import { InventoryBin } from '@/models/inventory/InventoryBin';
import { parseInventoryFromFileDraft } from '@/models/inventory/InventoryDraft';
import { InventoryLot } from '@/models/inventory/InventoryLot';
import type { InventoryMovement } from '@/models/inventory/InventoryMovement';
import { InventoryStats } from '@/models/inventory/InventoryStats';
import { Stock } from '@/models/inventory/Stock';
import { Warehouse } from '@/models/inventory/Warehouse';
import { ApiCore, type Id } from './core/ApiCore';
import { atOwner } from './core/address';
import { list, one, simple } from './core/answers';
import { form, type Upload } from './core/forms';
import { pick } from './core/wire';
import { url } from './urls/inventory';

/** Somebody, or something, reads the whole paper. */
const READING_MS = 300_000;

/**
 * The common part of the filters for documents and for stock. The filter is handed to
 * `buildQueryString` as it is, so these names are those of the query and cannot be changed freely.
 */
interface Page {
  orderField?: 'created_at';
  orderDirection?: 'desc' | 'asc';
  from?: number;
  limit?: number;
  itemId?: Id;
}

/**
 * Serves warehouses and bins alike, as both have these three fields. A field that only one of them
 * has would need a record of its own.
 */
const placeRecord = (place: Warehouse | InventoryBin) => pick(place, 'name', 'reference', 'priority');

/**
 * Both dates pass through `writeDay`, so that a day is sent and not a moment in UTC that may fall
 * on the day before or after. The item is left out because the address names it.
 */
const lotRecord = (lot: InventoryLot) => ({
  ...pick(lot, 'lotNumber', 'priority'),
  productionDate: writeDay(lot.productionDate),
  expirationDate: writeDay(lot.expirationDate),
});

/**
 * The fields are picked in two groups and merged; the groups share no name, so their order does
 * not matter. A line's own id is not among them, so lines go out without one, also when a document
 * is updated.
 */
const movementRecord = (line: InventoryMovement) => ({
  ...pick(line, 'reference', 'type', 'itemId', 'warehouseId', 'inventoryBinId', 'inventoryLotId', 'quantity'),
  ...pick(line, 'balanceQuantity', 'transferReference', 'cost'),
});

/** Where stock is kept, how much there is, and what has changed it. */
export class InventoryApi extends ApiCore {
  retrieveInventoryStats(userId: Id, businessId: Id) {
    return this.get(atOwner(url.INVENTORY_BUSINESS_STATS, { userId, businessId }), one(InventoryStats));
  }

  // Places -------------------------------------------------------------------------------------------------------------

  retrieveWarehouses(userId: Id, businessId: Id) {
    const address = atOwner(url.INVENTORY_BUSINESS_WAREHOUSE_RETRIEVE, { userId, businessId });
    return this.get(address, list(Warehouse, 'warehouses'));
  }

  retrieveWarehouse(userId: Id, businessId: Id, warehouseId: Id) {
    const address = atOwner(url.INVENTORY_BUSINESS_WAREHOUSE_GET, { userId, businessId, warehouseId });
    return this.get(address, one(Warehouse));
  }

  createWarehouse(userId: Id, businessId: Id, warehouse: Warehouse) {
    const address = atOwner(url.INVENTORY_BUSINESS_WAREHOUSE_CREATE, { userId, businessId });
    return this.post(address, placeRecord(warehouse), one(Warehouse));
  }

  updateWarehouse(userId: Id, businessId: Id, warehouse: Warehouse) {
    // The id comes from the warehouse itself, so it must have been stored before; the body does
    // not repeat it.
    const warehouseId = warehouse.id;
    const address = atOwner(url.INVENTORY_BUSINESS_WAREHOUSE_UPDATE, { userId, businessId, warehouseId });
    return this.put(address, placeRecord(warehouse), one(Warehouse));
  }

  deleteWarehouse(userId: Id, businessId: Id, warehouseId: Id) {
    const address = atOwner(url.INVENTORY_BUSINESS_WAREHOUSE_DELETE, { userId, businessId, warehouseId });
    return this.delete(address, simple);
  }

  retrieveBins(userId: Id, businessId: Id, warehouseId: Id) {
    const address = atOwner(url.INVENTORY_BUSINESS_BINS_RETRIEVE, { userId, businessId, warehouseId });
    return this.get(address, list(InventoryBin, 'inventoryBins'));
  }

  createBin(userId: Id, businessId: Id, warehouseId: Id, bin: InventoryBin) {
    const address = atOwner(url.INVENTORY_BUSINESS_BINS_CREATE, { userId, businessId, warehouseId });
    return this.post(address, placeRecord(bin), one(InventoryBin));
  }

  updateBin(userId: Id, businessId: Id, warehouseId: Id, bin: InventoryBin) {
    // The address calls the bin's id `inventoryBinId`. The warehouse is taken from the argument
    // and not from the bin, so the caller must pass the one that the bin belongs to.
    const values = { userId, businessId, warehouseId, inventoryBinId: bin.id };
    return this.put(atOwner(url.INVENTORY_BUSINESS_BINS_UPDATE, values), placeRecord(bin), one(InventoryBin));
  }

  deleteBin(userId: Id, businessId: Id, warehouseId: Id, inventoryBinId: Id) {
    const values = { userId, businessId, warehouseId, inventoryBinId };
    return this.delete(atOwner(url.INVENTORY_BUSINESS_BINS_DELETE, values), simple);
  }

  // Lots of an item ----------------------------------------------------------------------------------------------------

  retrieveLots(userId: Id, businessId: Id, itemId: Id) {
    const address = atOwner(url.INVENTORY_BUSINESS_LOTS_RETRIEVE, { userId, businessId, itemId });
    return this.get(address, list(InventoryLot, 'inventoryLots'));
  }

  createLot(userId: Id, businessId: Id, itemId: Id, lot: InventoryLot) {
    const address = atOwner(url.INVENTORY_BUSINESS_LOTS_CREATE, { userId, businessId, itemId });
    return this.post(address, lotRecord(lot), one(InventoryLot));
  }

  updateLot(userId: Id, businessId: Id, itemId: Id, lot: InventoryLot) {
    // The lot's id goes into the address as `lotId`, next to the item that owns it.
    const address = atOwner(url.INVENTORY_BUSINESS_LOTS_UPDATE, { userId, businessId, itemId, lotId: lot.id });
    return this.put(address, lotRecord(lot), one(InventoryLot));
  }

  deleteLot(userId: Id, businessId: Id, itemId: Id, lotId: Id) {
    const address = atOwner(url.INVENTORY_BUSINESS_LOTS_DELETE, { userId, businessId, itemId, lotId });
    return this.delete(address, simple);
  }

  // Documents ----------------------------------------------------------------------------------------------------------

  /** `types` are joined with commas. */
  retrieveInventories(userId: Id, businessId: Id, filter: Page & { types?: string; reference?: string }) {
    // Paging and filters become a string first and enter the address as its `query` value, where
    // FinanceApi hands an object to `get` as an option.
    const query = buildQueryString(filter);
    const address = atOwner(url.INVENTORY_BUSINESS_INVENTORY_RETRIEVE, { userId, businessId, query });
    return this.get(address, list(Inventory, 'inventories'));
  }

  retrieveInventory(userId: Id, businessId: Id, inventoryId: Id) {
    const address = atOwner(url.INVENTORY_BUSINESS_INVENTORY_GET, { userId, businessId, inventoryId });
    return this.get(address, one(Inventory));
  }

  /**
   * Builds the body for both creating and updating, so the two cannot drift apart. It sends no
   * request itself and leaves the inventory unchanged.
   */
  buildInventoryPayload(inventory: Inventory) {
    const { orderId, type, reference, comments, inventoryMovements } = inventory;
    // A document without movements sends an empty list and does not leave the key out.
    const lines = (inventoryMovements ?? []).map(movementRecord);
    // The cast only satisfies the compiler; at run time the type is sent as it stands, even if it
    // is missing.
    return { orderId, type: type as InventoryType, reference, comments, inventoryMovements: lines };
  }

  createInventory(userId: Id, businessId: Id, inventory: Inventory) {
    const address = atOwner(url.INVENTORY_BUSINESS_INVENTORY_CREATE, { userId, businessId });
    return this.post(address, this.buildInventoryPayload(inventory), one(Inventory));
  }

  updateInventory(userId: Id, businessId: Id, inventory: Inventory) {
    const inventoryId = inventory.id;
    const address = atOwner(url.INVENTORY_BUSINESS_INVENTORY_UPDATE, { userId, businessId, inventoryId });
    // Sends the full document with all the lines it holds, not just those that have changed, so
    // load the movements before updating.
    return this.put(address, this.buildInventoryPayload(inventory), one(Inventory));
  }

  deleteInventory(userId: Id, businessId: Id, inventoryId: Id) {
    const address = atOwner(url.INVENTORY_BUSINESS_INVENTORY_DELETE, { userId, businessId, inventoryId });
    return this.delete(address, simple);
  }

  /** Reads a supplier's paper. Nothing is stored until somebody has seen it. */
  generateInventoryFromFile(userId: Id, businessId: Id, file: Upload, warehouseId: Id) {
    const address = atOwner(url.INVENTORY_BUSINESS_INVENTORY_FROM_FILE, { userId, businessId });
    // The reader is the draft parser and not `one(Inventory)`, so the result still has to become
    // an Inventory and go through `createInventory` to be kept. The timeout of 300,000 ms allows
    // five minutes, since reading a paper can take far longer than an ordinary request.
    return this.post(address, form({ file, warehouseId }), parseInventoryFromFileDraft, { timeout: READING_MS });
  }

  // On hand ------------------------------------------------------------------------------------------------------------

  retrieveStocks(userId: Id, businessId: Id, filter: Page & { warehouseId?: Id; itemIds?: string }) {
    // Can narrow stock to one warehouse, and to items in two ways: `itemId` from the shared page
    // filter, or `itemIds` as one ready-made string that the caller has to join.
    const address = atOwner(url.INVENTORY_BUSINESS_STOCKS_RETRIEVE, {
      userId,
      businessId,
      query: buildQueryString(filter),
    });
    return this.get(address, list(Stock, 'stocks'));
  }
}
