import { item } from '@/foundation/texts/items/item';
import { kiosk } from '@/foundation/texts/kiosk';
import { textsOf } from '@/foundation/texts/Localization';
import { ItemCategory } from '@/models/catalog/ItemCategory';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { isKiosk } from '@/shell/session/station';
import type { Row } from '@/ui/lists/RowComponent';
import HelpMessageComponent from '@/ui/parts/HelpMessageComponent';
import ManageCardComponent from '@/ui/parts/ManageCardComponent';
import { findPartialBarcodeMatches } from '../codes';
import { type Offer, peekOffer } from './catalogSource';
import { type CellHost, DeferredItemProfessionalRow } from './DeferredItemProfessionalRow';
import { buildLiteCustomAmountItem, buildLiteCustomLineItems } from './liteEntries';
import { buildCatalog, type PickerCatalog } from './PickerCatalog';
import type { PickerProps } from './PickerProps';

const texts = textsOf(item, kiosk);

/** Stands among the categories of a kiosk for the items that its owner puts first. */
const FAVORITES_ID = -8739281;

/** What of the catalog is on show: one category, what a search finds, or everything. */
export class CatalogShelf {
  /** None until it has been read. */
  catalog: PickerCatalog | null = null;
  /** Those to choose from. */
  categories: readonly ItemCategory[] = [];
  categoryId: number | null = null;
  /** This item alone. */
  itemId: number | null = null;
  text = '';
  /** Whether there is anything of it. */
  hasFound = true;

  constructor(
    private readonly props: () => PickerProps,
    public host: CellHost,
    private readonly onManage: () => void,
  ) {}

  /** Cells of another look or with other callbacks. */
  setHost(host: CellHost) {
    this.host = host;
    this.categories = this.readCategories();
  }

  /** Answers whether there is anything new in it. */
  take(offer: Offer): boolean {
    if (this.catalog?.isMadeOf(offer, this.props())) return false;
    this.catalog = buildCatalog(offer, this.props());
    this.categories = this.readCategories();
    if (this.categoryId === FAVORITES_ID && !this.hasFavorites()) this.categoryId = null;
    return true;
  }

  /** Forgets the catalog, as another takes its place. */
  empty() {
    this.catalog = null;
    this.categories = [];
    this.categoryId = null;
  }

  /** Nobody waits for a catalog that is on the device. */
  private takeHeld() {
    const offer = this.catalog || this.props().catalogItems ? null : peekOffer(this.props());
    if (offer) this.take(offer);
  }

  private readCategories(): readonly ItemCategory[] {
    const categories = this.catalog?.categories ?? [];
    if (!this.hasFavorites()) return categories;
    return [new ItemCategory().deserialize({ id: FAVORITES_ID, name: texts.kiosk_favorites }), ...categories];
  }

  private getSanitizedKioskFavoriteIds() {
    return new Set((this.props().kioskFavoriteItemIds ?? []).map(Number).filter(Number.isFinite));
  }

  private hasFavorites() {
    if (!isKiosk() && !this.props().kioskCatalogOnly) return false;
    const favorites = this.getSanitizedKioskFavoriteIds();
    return favorites.size > 0 && !!this.catalog?.items.some(({ id }) => favorites.has(Number(id)));
  }

  /** None while the catalog is awaited. */
  buildRows(): Row[] | null {
    this.takeHeld();
    const { catalog, categoryId, itemId, text } = this;
    if (!catalog) return null;
    const catalogRows = catalog.rowsFor(this.host.cell);
    if (itemId !== null) return catalog.items.filter(({ id }) => id === itemId).map(catalogRows.rowOf);
    const isFavorites = categoryId === FAVORITES_ID;
    const chosen = catalog.find({
      categoryId: isFavorites ? null : categoryId,
      itemIds: isFavorites ? this.getSanitizedKioskFavoriteIds() : undefined,
      text,
    });
    // Whoever types a name wants that item, whichever category is still chosen.
    const named = chosen.length ? chosen : catalog.find({ text });
    // What no scanner can read is typed from the label.
    const items = named.length ? named : findPartialBarcodeMatches(catalog.items, text);
    const { liteCatalog } = this.props();
    const isWhole = categoryId === null && !text.trim();
    const rows =
      isWhole && !liteCatalog
        ? catalogRows.buildSectionedData()
        : [...this.getTypedEntries(), ...items.map(catalogRows.rowOf)];
    this.hasFound = rows.length > 0;
    const shown = rows.length ? rows : [this.getEmptyMessage()];
    return this.canManage() && (!text.trim() || !rows.length) ? [...shown, this.getManageOption()] : shown;
  }

  private canManage() {
    const { extended, navigation } = this.props();
    if (extended || !navigation || !canOpen(Screens.ITEM_SERVICE_CATEGORIES)) return false;
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  private getManageOption(): Row {
    return new ManageCardComponent({
      title: texts.item_category_manage_add,
      subtitle: texts.item_category_manage_text,
      icon: 'plus-circle-outline',
      iconSize: 30,
      onPress: this.onManage,
      testID: 'manage-catalog',
    });
  }

  /** What was typed at the reduced point of sale comes before its catalog, until somebody searches. */
  private getTypedEntries(): Row[] {
    const { liteCatalog, onPressLiteCustomAmount } = this.props();
    if (!liteCatalog || !onPressLiteCustomAmount || this.text.trim()) return [];
    const entries = [buildLiteCustomAmountItem(), ...buildLiteCustomLineItems(this.host.lines.current)];
    return entries.map(item => new DeferredItemProfessionalRow(item, this.host.cell));
  }

  /** What was sought may be in the catalog and not offered here: the text says what for. */
  private getEmptyMessage(): Row {
    const { liteCatalog: lite, nothing } = this.props();
    return new HelpMessageComponent(
      this.catalog?.items.length
        ? { icon: 'magnify', title: texts.word_no_results, subtitle: nothing?.subtitle, lite }
        : { icon: 'tag-off-outline', title: texts.item_catalog_empty, ...nothing, lite },
    );
  }
}
