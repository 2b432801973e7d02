import type { ItemsAndCategories } from '@/api/catalog';
import { CatalogMenuSessionCache } from '@/features/draft/caches/CatalogMenuSessionCache';
import { ItemManager } from '@/features/draft/caches/ItemManager';
import { loadCardRate, peekCardRate } from '@/features/draft/cardRate';
import type { CatalogMenu } from '@/models/catalog/CatalogMenu';
import { type Item, ItemStatus } from '@/models/catalog/Item';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { isKiosk } from '@/shell/session/station';
import type { PickerProps } from './PickerProps';

const app = () => ApplicationManager.getInstance();

/** A catalog, and what a card pays on top of its prices. */
export interface Offer extends ItemsAndCategories {
  cardRate: number;
}

/** A business keeps one catalog for all its people. */
const ownerOf = ({ userId = null, businessId = null }: PickerProps) =>
  [businessId === null ? userId : null, businessId] as const;

function queryOf(props: PickerProps) {
  const isCustomer = app().isApplicationModeCustomer();
  const isAtKiosk = props.kioskCatalogOnly === true || isKiosk();
  return [...ownerOf(props), false, isCustomer, isCustomer, isAtKiosk, props.showSalesCategories === true] as const;
}

/** A menu is turned into a catalog once for each place that sells from it, so that its items stay the same objects. */
const catalogs = new WeakMap<CatalogMenu, Map<string, ItemsAndCategories>>();

/** What is hidden in the catalog, as when it has run out, is on no menu either. */
function catalogOf(menu: CatalogMenu, props: PickerProps) {
  const [, , , , online, kiosk, pos] = queryOf(props);
  const place = [online, kiosk, pos].join();
  const known = catalogs.get(menu) ?? new Map<string, ItemsAndCategories>();
  const isOffered = ({ status, allowedOnline, allowedKiosk, allowedPos }: Item) =>
    !((online || kiosk || pos) && status === ItemStatus.INACTIVE) &&
    !(online && allowedOnline === false) &&
    !(kiosk && allowedKiosk === false) &&
    !(pos && allowedPos === false);
  const catalog = known.get(place) ?? menu.buildSaleCatalog(isOffered);
  catalogs.set(menu, known.set(place, catalog));
  return catalog;
}

const menuIdOf = ({ catalogMenuId }: PickerProps) =>
  catalogMenuId && !CatalogMenuSessionCache.isGone(catalogMenuId) ? catalogMenuId : null;

/** What is at hand without asking the server, for the first picture. */
export function peekOffer(props: PickerProps): Offer | null {
  const menuId = menuIdOf(props);
  const cardRate = props.cashDiscounts === false ? 0 : peekCardRate(...ownerOf(props));
  if (cardRate === null) return null;
  if (menuId) {
    const menu = CatalogMenuSessionCache.get(menuId);
    return menu && CatalogMenuSessionCache.hasUsableMenu(menu) ? { ...catalogOf(menu, props), cardRate } : null;
  }
  const held = ItemManager.getInstance().peekItemsAndCategories(...queryOf(props));
  return held && { ...held, cardRate };
}

/** As the server has it now: what is at hand has been shown already. */
async function loadCatalog(props: PickerProps): Promise<ItemsAndCategories> {
  const menuId = menuIdOf(props);
  const menu = menuId && (await CatalogMenuSessionCache.renew(menuId));
  if (menu) return catalogOf(menu, props);
  if (menuIdOf(props)) throw new Error(`Catalog menu ${menuId} could not be read`);
  const { order, business } = props;
  const codes = [order?.user?.code ?? null, (business ?? order?.business)?.code ?? null] as const;
  // Customers see the catalog of a shop that they have named.
  if (app().isApplicationModeCustomer() && !codes.some(Boolean)) return { items: [], categories: [] };
  return ItemManager.getInstance().renewItemsAndCategories(...queryOf(props), ...codes);
}

/** Each sale begins with the prices of now. Without an answer about card prices, the catalog's own are shown. */
export async function loadOffer(props: PickerProps): Promise<Offer> {
  const rate = props.cashDiscounts === false ? 0 : loadCardRate(...ownerOf(props)).catch(() => 0);
  const [catalog, cardRate] = await Promise.all([loadCatalog(props), rate]);
  return { ...catalog, cardRate };
}
