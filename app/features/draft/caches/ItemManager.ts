import { ConnectionManager } from '@/api/ConnectionManager';
import type { CatalogFilters, ItemsAndCategories } from '@/api/catalog';
import { CatalogApi } from '@/api/catalog';
import { InventoryApi } from '@/api/inventory';
import { log } from '@/features/draft/orderLog';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import { firstMatches } from '@/foundation/firstMatches';
import { sanitizeTerm } from '@/foundation/format/names';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import type { Item } from '@/models/catalog/Item';
import type { ItemCategory } from '@/models/catalog/ItemCategory';
import type { Warehouse } from '@/models/inventory/Warehouse';
import { upsertById } from '@/models/lists';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { isKiosk } from '@/shell/session/station';
import { AnswerCache, isOfOwner, ownerKey } from './AnswerCache';
import { itemMatcher } from './itemSearch';

type Id = number | null | undefined;
/** Whose catalog, and which of it. */
type Query = [userId: Id, businessId: Id, ...filters: CatalogFilters];

/** Customers name the account by its public codes. */
type Asked = [...query: Query, userCode?: string | null, businessCode?: string | null];

const FILTERS = 5;
const catalogKey = (...[userId, businessId, ...filters]: Query) =>
  ownerKey(userId, businessId) + Array.from({ length: FILTERS }, (_, at) => Number(filters[at] ?? false)).join('');

/** Lists of the caller's own, with the items that everybody shares: who wants to change an item copies it (`copyWith`). */
const share = ({ items, categories }: ItemsAndCategories): ItemsAndCategories => ({
  items: [...items],
  categories: [...categories],
});
const countsOf = ({ items, categories }: ItemsAndCategories) => ({
  itemsCount: items.length,
  categoriesCount: categories.length,
});

const app = () => ApplicationManager.getInstance();
const client = () => ConnectionManager.getInstance(CatalogApi, InventoryApi);

/** What the business sells: at hand at once wherever something is sold, and as the server has it soon after. */
export class ItemManager {
  private static instance: ItemManager | null = null;
  static getInstance() {
    return (ItemManager.instance ??= new ItemManager());
  }

  /** The catalog of the acting account, as last loaded or edited here. */
  items: Item[] = [];
  itemCategories: ItemCategory[] = [];

  readonly #catalogs = new AnswerCache<ItemsAndCategories>();
  readonly #warehouses = new AnswerCache<Warehouse[]>();

  // Catalogs by query --------------------------------------------------------------------------------------------------

  /** At once when it was read before; then it is fetched again behind the caller's back, for the next one. */
  async getItemsAndCategories(...asked: Asked): Promise<ItemsAndCategories> {
    const { key, held, ask } = this.#readerOf(...asked);
    if (held) {
      log('get_items_and_categories_cached', countsOf(held));
      this.#catalogs.renew(key, ask);
      return share(held);
    }
    const load = async () => {
      log('get_items_and_categories_loading');
      const catalog = await ask();
      log('get_items_and_categories_loaded', countsOf(catalog));
      return catalog;
    };
    return share(await this.#catalogs.fetch(key, load));
  }

  /** For those who can wait: as the server has it now, or as it was read before when there is no answer. */
  async renewItemsAndCategories(...asked: Asked): Promise<ItemsAndCategories> {
    const { key, held, ask } = this.#readerOf(...asked);
    return held ? share((await this.#catalogs.renew(key, ask)) ?? held) : this.getItemsAndCategories(...asked);
  }

  #readerOf(
    userId: Id,
    businessId: Id,
    filterServices = false,
    resolvePrices = false,
    filterOnline = false,
    filterKiosk = false,
    filterPos = false,
    userCode: string | null = null,
    businessCode: string | null = null,
  ) {
    const filters = [filterServices, resolvePrices, filterOnline, filterKiosk, filterPos] as const;
    const key = catalogKey(userId, businessId, ...filters);
    const held = this.#catalogs.peek(key);
    const isStaff = app().isApplicationModeProfessional() || app().getApplicationFocus() === ApplicationFocus.LITE;
    const ask = () =>
      isStaff
        ? client().retrieveItemsAndCategories(userId, businessId, ...filters, held)
        : client().retrieveItemsAndCategoriesPublic(userCode, businessCode, ...filters);
    return { key, held, ask };
  }

  /** For the first picture of a screen: what is at hand, or null. */
  peekItemsAndCategories(...query: Query): ItemsAndCategories | null {
    const held = this.#catalogs.peek(catalogKey(...query));
    return held && share(held);
  }

  /** After the catalog was edited. Without an id: of everybody. */
  invalidateItemsAndCategoriesCache(userId: Id = null, businessId: Id = null) {
    this.#catalogs.forget(isOfOwner(userId, businessId));
  }

  // The catalog of the acting account ----------------------------------------------------------------------------------

  async loadData(filterPos = false) {
    const { items, categories } = await this.#readOwn(isKiosk() && !(await this.hasCustomKioskFlow()), filterPos);
    this.items = items;
    this.itemCategories = categories;
  }

  #readOwn(filterKiosk: boolean, filterPos: boolean) {
    const businessId = app().getBusiness()?.id ?? null;
    const userId = businessId ? null : app().getUser()?.id;
    const resolvePrices = app().isApplicationModeCustomer();
    return this.getItemsAndCategories(userId, businessId, false, resolvePrices, false, filterKiosk, filterPos);
  }

  /** The kiosk leads its customers through steps of its own, which may name items hidden from kiosks. */
  async hasCustomKioskFlow(): Promise<boolean> {
    return !!(await app().getWorkstation())?.kiosk?.customFlowConfig;
  }

  /** Loads the whole catalog once more when one of these items is not at hand. */
  async ensureItems(itemIds: readonly unknown[]) {
    const wanted = [...new Set(itemIds.map(Number))].filter(id => Number.isFinite(id) && id > 0);
    const missing = wanted.filter(id => !this.retrieveItem(id));
    if (!missing.length) return;
    const loadedCount = this.items.length;
    log('kiosk_flow_items_missing', { missingCount: missing.length, missing: missing.slice(0, 20), loadedCount });
    const { items } = await this.#readOwn(false, false);
    const byId = new Map(this.items.map(item => [Number(item.id), item]));
    for (const item of items) byId.set(Number(item.id), item);
    this.items = [...byId.values()];
    const stillMissing = wanted.filter(id => !byId.has(id));
    log('kiosk_flow_items_ensured', {
      loadedCount: this.items.length,
      stillMissingCount: stillMissing.length,
      stillMissing: stillMissing.slice(0, 20),
    });
  }

  retrieveItem(itemId: Id): Item | null {
    if (itemId == null) return null;
    for (const list of this.#lists()) {
      const found = list.find(({ id }) => Number(id) === Number(itemId));
      if (found) return found;
    }
    return null;
  }
  /** Items stand in the one list, in their categories, or in both. */
  #lists = () => [this.items, ...this.itemCategories.map(category => category.items ?? [])];
  /** As it was edited here, else as whoever sells has read it. */
  retrieveItemCategory(categoryId: Id): ItemCategory | null {
    const isIt = ({ id }: ItemCategory) => id !== null && Number(id) === Number(categoryId);
    const { userId, businessId } = app().getOwner() ?? {};
    const held = () => this.peekItemsAndCategories(userId, businessId)?.categories.find(isIt);
    return this.itemCategories.find(isIt) ?? held() ?? null;
  }
  getItemCategories = () => this.itemCategories;
  setItemCategories(categories: ItemCategory[]) {
    this.itemCategories = categories;
  }

  // After edits --------------------------------------------------------------------------------------------------------

  setItemCategory(itemCategory: ItemCategory) {
    this.itemCategories = upsertById(this.itemCategories, itemCategory);
    EventManager.getInstance().dispatchEvent(EventType.CATEGORY_CHANGED, { action: EventAction.UPDATE, itemCategory });
  }

  removeItemCategory({ id }: ItemCategory) {
    this.itemCategories = this.itemCategories.filter(category => category.id !== id);
    EventManager.getInstance().dispatchEvent(EventType.CATEGORY_CHANGED, { action: EventAction.UPDATE });
  }

  /** The item as it now is, in whichever category it now belongs to. */
  setItemInsideCategory(item: Item) {
    if (item.id) this.items = upsertById(this.items, item);
    this.invalidateItemsAndCategoriesCache();
    const isListed = (category: ItemCategory) => !!category.items?.some(({ id }) => id === item.id);
    const isOwn = ({ id }: ItemCategory) => id !== null && id === item.itemCategoryId;
    const [own, left] = [this.itemCategories.filter(isOwn), this.itemCategories.filter(one => !isOwn(one))];
    for (const category of [...own, ...left.filter(isListed)]) {
      category.refreshItemRelationship(item);
      this.setItemCategory(category);
    }
    this.#announce(item);
  }

  /** After it was deleted. */
  removeItem(item: Item) {
    const isOther = ({ id }: Item) => id !== item.id;
    this.items = this.items.filter(isOther);
    this.itemCategories = this.itemCategories.map(category =>
      category.items?.every(isOther) === false
        ? category.copyWith({ items: category.items.filter(isOther) })
        : category,
    );
    this.invalidateItemsAndCategoriesCache();
    EventManager.getInstance().dispatchEvent(EventType.ITEM_CHANGED, { action: EventAction.DELETE, item });
  }

  removeItemFromCategory(category: ItemCategory, item: Item) {
    this.refreshCategoryAndItemRelationship(category, item);
  }

  /** After an item of the category was saved, moved or deleted. */
  refreshCategoryAndItemRelationship(category: ItemCategory, item: Item) {
    if (this.items.some(({ id }) => id === item.id)) this.items = upsertById(this.items, item);
    category.refreshItemRelationship(item);
    this.invalidateItemsAndCategoriesCache();
    this.setItemCategory(category);
    this.#announce(item);
  }

  #announce(item: Item) {
    EventManager.getInstance().dispatchEvent(EventType.ITEM_CHANGED, { action: EventAction.UPDATE, item });
  }

  // Search -------------------------------------------------------------------------------------------------------------

  /** Every item at hand, once. */
  collectAllItems(): Item[] {
    const byId = new Map<number, Item>();
    for (const list of this.#lists())
      for (const item of list) if (item.id !== null && !byId.has(item.id)) byId.set(item.id, item);
    return [...byId.values()];
  }

  matchesItemSearchTerm(item: Item, term: string, categoryId: Id = null): boolean {
    return itemMatcher(term, categoryId ?? null, app().isScannerSkuBestMatchEnabled())(item);
  }

  searchItems(term: string, most: number): Item[] {
    return firstMatches(this.collectAllItems(), itemMatcher(term, null, app().isScannerSkuBestMatchEnabled()), most);
  }

  searchItemCategories(term: string, most: number): ItemCategory[] {
    const wanted = sanitizeTerm(term);
    return firstMatches(this.itemCategories, ({ name }) => sanitizeTerm(name).includes(wanted), most);
  }

  // Warehouses ---------------------------------------------------------------------------------------------------------

  /** Fetched once, until somebody edits them. */
  async getWarehouses(userId: Id, businessId: Id): Promise<Warehouse[]> {
    const key = ownerKey(userId, businessId);
    const ask = () => client().retrieveWarehouses(userId, businessId);
    return [...(this.#warehouses.peek(key) ?? (await this.#warehouses.fetch(key, ask)))];
  }
  peekWarehouses(userId: Id, businessId: Id): Warehouse[] | null {
    const held = this.#warehouses.peek(ownerKey(userId, businessId));
    return held && [...held];
  }
  invalidateWarehousesCache(userId: Id = null, businessId: Id = null) {
    this.#warehouses.forget(isOfOwner(userId, businessId));
  }

  /** Where a line is taken from unless somebody chooses; the first of equals. */
  pickHighestPriorityWarehouse(warehouses: readonly Warehouse[] | null): Warehouse | null {
    const rank = ({ priority }: Warehouse) => priority ?? Number.NEGATIVE_INFINITY;
    return (warehouses ?? []).reduce<Warehouse | null>(
      (best, warehouse) => (best && rank(best) >= rank(warehouse) ? best : warehouse),
      null,
    );
  }
}
