import type { StyleProp, ViewStyle } from 'react-native';
import type { Business } from '@/models/business/Business';
import type { Item } from '@/models/catalog/Item';
import type { Order } from '@/models/orders/Order';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import type { Service } from '@/models/orders/Service';
import type { LayoutCategoryDirection, LayoutColumns, LayoutItemDirection } from '@/ui/base/AppearanceManager';
import type { HeaderNavigation } from '@/ui/headers/HeaderHost';

/** A document of the warehouse, as far as its lines name catalog items. */
export interface InventoryDocument {
  inventoryMovements: { item?: Item | null }[] | null;
}

/** What the lines of a picker are taken from. */
export interface LinesContext {
  order?: Order | null;
  service?: Service | null;
  inventory?: InventoryDocument | null;
  products?: OrderProduct[] | null;
}

export interface PickerOpening extends LinesContext {
  /** Shows this line's item alone. */
  product?: OrderProduct | null;
  showCategories?: boolean;
}

export interface PickerProps {
  navigation?: HeaderNavigation;
  testIDPrefix?: string;
  /** Whose catalog it is; with a business, the business alone counts. */
  userId?: number | null;
  businessId?: number | null;
  /** The caller's order, which the picker follows: without it, changes made elsewhere need `updateProducts`. */
  order?: Order | null;
  /** A menu that stands in for the catalog. */
  catalogMenuId?: number | null;
  /** A catalog that the caller brings; its prices are shown as they are. */
  catalogItems?: Item[];

  /** Part of a screen instead of a sheet: it sends each change back by itself. */
  extended?: boolean;
  fillContent?: boolean;
  /** Large pictures, for customers who stand before the screen. */
  large?: boolean;
  showSearchBar?: boolean;
  /** Categories one below the other, in place of a filter. */
  showSections?: boolean;
  showCategories?: boolean;
  categoryDirection?: LayoutCategoryDirection;
  itemColumnLayout?: LayoutColumns;
  itemLayoutDirection?: LayoutItemDirection;
  catalogTopSpacing?: number;
  style?: StyleProp<ViewStyle>;

  /** The look of the reduced point of sale, with its custom lines among the items. */
  liteCatalog?: boolean;
  onPressLiteCustomAmount?: () => void;
  clearSearchAfterSelection?: boolean;

  multiSelect?: boolean;
  /** A press hands the item to `onPressItem` and changes no line. */
  singleSelect?: boolean;
  onPressItem?: (item: Item) => void;

  /** What the items are chosen for: each leaves out what cannot serve. */
  showSalesCategories?: boolean;
  inventory?: boolean;
  /** Beside those whose stock is counted, those that could be. */
  countable?: boolean;
  unreferencedRefund?: boolean;
  isWash?: boolean;
  servicesOnly?: boolean;
  /** Explains that no item of the catalog can serve. */
  nothing?: { title: string; subtitle: string };
  kioskCatalogOnly?: boolean;
  kioskFavoriteItemIds?: (number | string)[];
  /** False shows the prices without what a card payment adds. */
  cashDiscounts?: boolean;
  /** Warns when an added service would run into the professional's next appointment. */
  validateOverlaps?: boolean;

  /** Whose catalog a consumer orders from, before there is an order. */
  business?: Business | null;

  showCartButton?: boolean;
  cartButtonSingularLabel?: string;
  cartButtonPluralLabel?: string;

  /**
   * Receives all lines: embedded 180 ms after the last change, as a sheet once the person has finished. They are the
   * picker's own, those that have not changed still the caller's: copy one (`copyWith`) to change it.
   */
  onCompleted?: (lines: OrderProduct[]) => void;
  /** No item has the scanned code. Whoever does not look up would take it for sold. */
  onUnknownCode?: (code: string) => void;
  /** A scanned item was added while the sheet lies over the cart. */
  onScannedUnseen?: (item: Item) => void;
  /** Asked before a line is added. False: the caller has put all of the lines into the order itself. */
  onItemAdded?: (line: OrderProduct, lines: OrderProduct[]) => boolean | Promise<boolean>;
}
