import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { type Item, ItemType } from '@/models/catalog/Item';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import { asPerformedBy } from './assignations';
import CatalogItemRow from './CatalogItemRow';
import { codesAndName } from './codesAndName';
import ItemSheet from './ItemSheet';

const texts = textsOf(itemRecords);

const ownId = () => ApplicationManager.getInstance().getUser()?.id ?? null;

/** The catalog as a professional works with it: what she performs, at her own price and length. */
class ItemServiceCategoriesUnmutableView extends RecordList<Item, ScreenProps, { category: string | null }> {
  private itemSheet = React.createRef<InstanceType<typeof ItemSheet>>();

  about() {
    return {
      name: 'ItemServiceCategoriesUnmutableView',
      title: texts.item_service_categories,
      testID: 'item-service-categories-unmutable',
      empty: texts.item_terms_none,
      icon: 'clipboard-list-outline',
      event: 'ITEM_CHANGED',
      key: 'item',
      lineFrom: 88,
    } as const;
  }
  protected override extra() {
    return { category: null };
  }

  async fetch() {
    const businessId = ApplicationManager.getInstance().getBusiness()?.id ?? null;
    const client = ConnectionManager.getInstance(CatalogApi);
    const categories = await client.retrieveItemsCategoriesWithOwnership(ownId(), businessId);
    return categories.flatMap(category => {
      const itemCategory = category.copyWith({ items: null });
      return (category.items ?? []).map(item => item.copyWith({ itemCategory }));
    });
  }

  override componentDidMount() {
    super.componentDidMount();
    this.listen('ITEM_ASSIGNATION_CHANGED', () => this.pages.load('refresh'));
  }

  protected override canAdd() {
    return false;
  }
  protected override words(item: Item) {
    return codesAndName(item);
  }
  protected override day({ itemCategory }: Item) {
    return itemCategory?.name ?? '';
  }
  protected override shown(items: Item[]) {
    const { category } = this.state;
    return super.shown(category ? items.filter(({ itemCategory }) => itemCategory?.name === category) : items);
  }

  protected override filters() {
    const names = [...new Set((this.pages.items ?? []).map(item => this.day(item)))];
    if (names.length < 2) return null;
    return (
      <ChoiceChips
        choices={[{ value: null, text: texts.word_all }, ...names.map(name => ({ value: name, text: name }))]}
        value={this.state.category}
        onChange={category => this.setState({ category })}
        testID="item-service-categories-unmutable-category"
      />
    );
  }

  row(item: Item) {
    return new CatalogItemRow({
      item: asPerformedBy(item, ownId()),
      onPress: () => this.open(item),
      testID: `item-service-categories-unmutable-${item.name}`,
    });
  }

  /** Nobody performs a product: of that she wants to know what is in it. */
  open(item: Item | null) {
    if (item?.type === ItemType.SERVICE)
      navigate(this.props.navigation, Screens.ITEM_SERVICE_ASSIGNATION_SUMMARY, {
        itemSerialized: item.getSerialized(),
        itemCategorySerialized: item.itemCategory?.getSerialized(),
      });
    else if (item) this.itemSheet.current?.present(item);
  }

  override renderBoard() {
    return (
      <>
        {super.renderBoard()}
        <ItemSheet ref={this.itemSheet} />
      </>
    );
  }
}

export default withAppearance(ItemServiceCategoriesUnmutableView);
