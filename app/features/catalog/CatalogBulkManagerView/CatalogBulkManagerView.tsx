/*
 * Shows the whole catalog as categories that open and close, lets people mark items or whole
 * categories, and then applies one action to everything marked. The route's mode picks that
 * action: fill a menu, switch on stock counting, or apply the settings answered in a sheet.
 * Loading fills the categories, presses change the sets of selected and expanded ids, and the rows
 * are composed anew from both on each render. All three actions end in one shared runner, which
 * supplies the owner and the selected ids.
 */
import React from 'react';
import { LayoutAnimation } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogMenusApi } from '@/api/catalogMenus';
import { type Owner, session } from '@/foundation/session';
import { catalog } from '@/foundation/texts/catalog';
import { item as itemTexts } from '@/foundation/texts/items/item';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import type { CatalogMenuSerialized } from '@/models/catalog/CatalogMenu';
import { type Item, ItemType } from '@/models/catalog/Item';
import type { ItemCategory } from '@/models/catalog/ItemCategory';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import type { Row } from '@/ui/lists/RowComponent';
import { RowList } from '@/ui/lists/RowList';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import CatalogItemRow from '../CatalogItemRow';
import CategoryAccordionComponent, { categorySelectionSummary } from '../CategoryAccordionComponent';
import { announceMenus } from '../catalogChanges';
import { readWholeCatalog } from '../readWholeCatalog';
import { toggled, toggledCategory } from '../selection';
import { editItems } from '../storeItem';
import CatalogBulkUpdateSelectorComponent, { type BulkFlags } from './CatalogBulkUpdateSelectorComponent';

const texts = textsOf(catalog, itemTexts, itemRecords);

interface Params {
  /** Chosen items get the same settings, fill the menu given, or have their stock counted from now on. */
  mode?: 'bulk_update' | 'menu_generate' | 'stock';
  /**
   * Needed when the mode is menu_generate; without it the screen goes back as soon as it mounts.
   */
  catalogMenuSerialized?: CatalogMenuSerialized;
}

interface State {
  /** None before the first answer. */
  categories: ItemCategory[] | null;
  /**
   * Item ids rather than items, so a reload that brings new item objects keeps the selection.
   */
  selected: ReadonlySet<number>;
  /**
   * Category ids; null is allowed because a category may have no id.
   */
  expanded: ReadonlySet<number | null>;
  refreshing: boolean;
}

/** Chooses items anywhere in the catalog, to do something with all of them at once. */
class CatalogBulkManagerView extends ScreenComponent<ScreenProps<Params>, State> {
  override state: State = { categories: null, selected: new Set(), expanded: new Set(), refreshing: false };
  private flagSheet = React.createRef<InstanceType<typeof CatalogBulkUpdateSelectorComponent>>();
  /**
   * Menu and mode are read once, when the screen is created, so later changes to the route params
   * do not alter what it does.
   */
  private menu = this.props.route.params?.catalogMenuSerialized?.deserialize() ?? null;
  private fillsMenu = this.props.route.params?.mode === 'menu_generate';
  private isForStock = this.props.route.params?.mode === 'stock';

  override componentDidMount() {
    // The non-null assertions on the owner in loadData and on the menu in generateMenu rest on
    // this check.
    if (!session().getOwner() || (this.fillsMenu && !this.menu)) this.props.navigation.goBack();
    else this.loadData();
  }

  async loadData() {
    const owner = session().getOwner()!;
    // The reader gets the owner, and its answer replaces the categories and closes them all. A
    // reload by pulling down is marked quiet, which is read from the refreshing flag in the state.
    await this.load(
      'CatalogBulkManagerView/loadData',
      () => readWholeCatalog(owner),
      ({ categories }) => this.setState({ categories, expanded: new Set() }),
      { quiet: this.state.refreshing },
    );
    this.setState({ refreshing: false });
  }

  /**
   * Loading starts in the setState callback because loadData reads refreshing from the state;
   * called directly after setState, it could still see false.
   */
  handleOnRefresh = () => this.setState({ refreshing: true }, () => this.loadData());

  // What people do -------------------------------------------------------------------------------------------------------

  handleToggleCategory = (id: number | null) => {
    LayoutAnimation.configureNext(LayoutAnimation.Presets.easeInEaseOut);
    this.setState(({ expanded }) => ({ expanded: toggled(expanded, id) }));
  };

  handleCategoryBulkPress = (category: ItemCategory) =>
    this.setState(({ selected }) => ({ selected: toggledCategory(selected, category) }));

  handleOnPressItem = ({ id }: Item) => {
    // An item without an id cannot be sent to the server, so pressing it does nothing. This also
    // keeps a press from adding 0, the value the lookups use in place of a missing id.
    if (id) this.setState(({ selected }) => ({ selected: toggled(selected, id) }));
  };

  private get selectedItems() {
    const { categories, selected } = this.state;
    // Searches closed categories too, since the selection does not depend on what is open. Before
    // the first answer the result is empty.
    return (categories ?? []).flatMap(({ items }) => items ?? []).filter(({ id }) => selected.has(id ?? 0));
  }

  handleOnPressContinue = () => {
    if (this.fillsMenu)
      return this.run('handleMenuGenerate', this.generateMenu, texts.catalog_menu_bulk_generate_success);
    // Stock mode has a single possible setting, so it skips the sheet and goes straight to the
    // edit.
    if (this.isForStock) return this.handleBulkFlagsContinue({ allowedStock: true });
    // One service among the chosen items is enough for the sheet to offer the service settings.
    const hasServices = this.selectedItems.some(({ type }) => type === ItemType.SERVICE);
    this.flagSheet.current?.present({ hasServices }, flags => this.handleBulkFlagsContinue(flags));
  };

  handleBulkFlagsContinue(flags: BulkFlags) {
    // Only the flags present are passed along with the ids; the sheet leaves out those nobody
    // touched.
    const edit = (owner: Owner, itemIds: number[]) => editItems(owner, { itemIds, ...flags });
    const done = texts.formatString(texts.catalog_bulk_update_success, this.state.selected.size);
    this.run('handleBulkFlagsContinue', edit, done);
  }

  /**
   * An arrow property, because it is handed to the runner as a value and still needs this.menu.
   * The menus are announced only after the request succeeds, as a rejected await skips that line.
   */
  private generateMenu = async ({ userId, businessId }: Owner, itemIds: number[]) => {
    const client = ConnectionManager.getInstance(CatalogMenusApi);
    await client.generateCatalogMenuFromCatalog(userId, businessId, this.menu!.id, itemIds);
    announceMenus();
  };

  private run(name: string, act: (owner: Owner, itemIds: number[]) => Promise<unknown>, done: string) {
    const owner = session().getOwner();
    const { selected } = this.state;
    // The button is disabled without a selection, but the owner is read afresh here and may be
    // gone by now; in either case nothing is sent.
    if (!owner || !selected.size) return;
    // The ids are copied from the set into an array for the request. Stock mode leaves the screen
    // when done, while the other modes stay and show the message.
    this.act(
      `CatalogBulkManagerView/${name}`,
      () => act(owner, [...selected]),
      () => (this.isForStock ? this.props.navigation.goBack() : this.toastComponent.current?.present(done, 'positive')),
    );
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  private composeRows(categories: ItemCategory[]): Row[] {
    const { selected, expanded } = this.state;
    const isSelected = ({ id }: Item) => selected.has(id ?? 0);
    // Gives one flat list in which each head is directly followed by its items if it is open. Two
    // categories of three items, one of them open, make 1 + 1 + 3 = 5 rows.
    return categories.flatMap(category => {
      const isOpen = expanded.has(category.id);
      const head = new CategoryAccordionComponent({
        itemCategory: category,
        accordionExpanded: isOpen,
        selectionSummary: categorySelectionSummary(category.items, isSelected),
        onAccordionPress: () => this.handleToggleCategory(category.id),
        onCategoryPress: () => this.handleCategoryBulkPress(category),
      });
      if (!isOpen) return [head];
      const items = (category.items ?? []).map(
        item =>
          new CatalogItemRow({
            item,
            selected: isSelected(item),
            onPress: this.handleOnPressItem,
            style: { backgroundColor: this.colors.secondaryContent },
            testID: `catalog-bulk-manager-${item.name}`,
          }),
      );
      return [head, ...items];
    });
  }

  private title() {
    if (this.isForStock) return texts.item_product_allowed_stock;
    return this.fillsMenu ? texts.catalog_menu_bulk_generate_title : texts.catalog_bulk_update_title;
  }

  override render() {
    // Until the first answer categories is null and the frame gets no content. An empty array is
    // truthy, so an empty catalog still reaches the card that says so.
    const { categories, selected, refreshing } = this.state;
    const action = this.fillsMenu ? texts.catalog_menu_bulk_generate_action : texts.catalog_bulk_update_action;
    return this.frame(
      {
        title: this.title(),
        back: true,
        backTestID: 'catalog-bulk-manager-back',
      },
      categories && (
        <>
          {categories.length ? (
            <RowList
              rows={this.composeRows(categories)}
              onRefresh={this.handleOnRefresh}
              refreshing={refreshing}
              style={this.theme.flex_1}
              bodyStyle={this.theme.tablet_center}
            />
          ) : (
            <InfoCardComponent icon="clipboard-list-outline" title={texts.item_catalog_empty} />
          )}
          <ActionBar
            main={{
              title: selected.size ? texts.formatString(action, selected.size) : texts.catalog_bulk_choose,
              disabled: !selected.size,
              onPress: this.handleOnPressContinue,
              testID: 'catalog-bulk-manager-continue',
            }}
          />
          <CatalogBulkUpdateSelectorComponent ref={this.flagSheet} />
        </>
      ),
    );
  }
}

export default withAppearance(CatalogBulkManagerView);
