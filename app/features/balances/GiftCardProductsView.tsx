/*
 * Lists the catalog items whose type is gift card, and leads to their summary or to the form for a
 * new one. Each load reads the whole catalog and keeps its categories next to the rows, because
 * the item screens want the category together with the item. Adding therefore begins with a
 * category: one is picked, or the first one is created when the catalog has none. Changes to items
 * and to categories both load the list again.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import CatalogItemRow from '@/features/catalog/CatalogItemRow';
import { announceCategory } from '@/features/catalog/catalogChanges';
import ItemCategorySelectorComponent from '@/features/catalog/pickers/ItemCategorySelectorComponent';
import { readWholeCatalog } from '@/features/catalog/readWholeCatalog';
import { EventAction } from '@/foundation/EventManager';
import { type Owner, session } from '@/foundation/session';
import { giftCards } from '@/foundation/texts/giftCards';
import { textsOf } from '@/foundation/texts/Localization';
import { customItem } from '@/foundation/texts/orders/customItem';
import { Item, ItemType } from '@/models/catalog/Item';
import type { ItemCategory } from '@/models/catalog/ItemCategory';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';

const texts = textsOf(giftCards, customItem);

/** The items of the catalog that sell gift cards. */
class GiftCardProductsView extends RecordList<Item> {
  private picker = React.createRef<InstanceType<typeof ItemCategorySelectorComponent>>();
  /**
   * Belongs to the last fetch. open() looks up an item's category here, and takes an empty array
   * to mean that one must be created first.
   */
  private categories: ItemCategory[] = [];

  about() {
    return {
      name: 'GiftCardProductsView',
      title: texts.gift_cards_products_title,
      testID: 'gift-card-products',
      empty: texts.gift_cards_products_empty_title,
      emptyText: texts.gift_cards_products_empty_text,
      icon: 'gift-outline',
      add: texts.gift_cards_products_add,
      event: 'ITEM_CHANGED',
      lineFrom: 88,
    } as const;
  }

  override componentDidMount() {
    super.componentDidMount();
    // The event named in about() covers items alone. Categories are read in the same fetch, so a
    // change to them needs its own listener, or open() would pass on an old copy.
    this.listen('CATEGORY_CHANGED', () => this.pages.load('refresh'));
  }

  /**
   * There is no request for gift card items by themselves here: everything is read and filtered by
   * type. The categories are kept unfiltered, so a category without a gift card can still be
   * picked for a new one.
   */
  async fetch(owner: Owner) {
    const { items, categories } = await readWholeCatalog(owner);
    this.categories = categories;
    return items.filter(({ type }) => type === ItemType.GIFT_CARD);
  }

  /** Any item may have become one, or be one no more. */
  protected override changed() {
    this.pages.load('refresh');
  }

  row(item: Item) {
    return new CatalogItemRow({ item, onPress: this.press, testID: `gift-card-products-${item.name}` });
  }

  protected override canAdd() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  private go(
    screen: typeof Screens.ITEM_SERVICE_SUMMARY | typeof Screens.ITEM_SERVICE_DETAIL,
    item: Item,
    of: ItemCategory,
  ) {
    // The category travels without its items, which keeps the navigation parameters small. The one
    // item that matters is sent next to it.
    navigate(this.props.navigation, screen, {
      itemCategorySerialized: of.copyWith({ items: [] }).getSerialized(),
      itemSerialized: item.getSerialized(),
    });
  }

  /**
   * An item opens its summary, provided its category was in the last fetch, and otherwise nothing
   * happens. Null means a new item: with categories the picker comes up and its first choice is
   * used, without them beginCatalog() takes over.
   */
  open(item: Item | null) {
    const category = this.categories.find(({ id }) => id === item?.itemCategoryId);
    if (item && category) this.go(Screens.ITEM_SERVICE_SUMMARY, item, category);
    if (item) return;
    if (this.categories.length) this.picker.current?.present([], ([chosen]) => this.addTo(chosen));
    else this.beginCatalog();
  }

  /**
   * The new item exists on this side alone and is handed to the detail screen unsaved. Its type is
   * set beforehand, since that is what brings it into this list later.
   */
  private addTo(category: ItemCategory) {
    const added = new Item().copyWith({ type: ItemType.GIFT_CARD, itemCategoryId: category.id, priority: 0 });
    this.go(Screens.ITEM_SERVICE_DETAIL, added, category);
  }

  /** A shop may sell gift cards before anything else, and they need a category, too. */
  private beginCatalog() {
    const owner = session().getOwner();
    if (!owner) return;
    const { userId, businessId } = owner;
    const client = ConnectionManager.getInstance(CatalogApi);
    // The follow-up runs with the category that the cloud returned, so the new item gets a real
    // id. It is passed to addTo() directly, because the array of categories is not touched here
    // and may still be empty.
    this.act(
      'GiftCardProductsView/beginCatalog',
      () => client.createItemsCategories(userId, businessId, texts.gift_cards_title, 0, null),
      category => {
        announceCategory(category, EventAction.CREATE);
        this.addTo(category);
      },
    );
  }

  /**
   * Keeps the category picker mounted next to the board, where open() finds it by its ref.
   */
  override renderBoard() {
    return (
      <>
        {super.renderBoard()}
        <ItemCategorySelectorComponent
          ref={this.picker}
          title={texts.order_custom_item_category}
          navigation={this.props.navigation}
        />
      </>
    );
  }
}

export default withAppearance(GiftCardProductsView);
