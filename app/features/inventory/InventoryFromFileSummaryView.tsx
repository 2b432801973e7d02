/*
 * Lets somebody correct the draft read from a delivery note and turns it into an Inventory that is
 * handed to the movement screen, not saved here. The draft arrives as JSON in the route and fills
 * the state with movements, unmatched lines and a kind; the warehouses are loaded after mounting.
 * Pressing an unmatched line remembers it in sought, and the item then found, or announced by
 * ITEM_CHANGED after being added, moves that line to the movements. Confirming reads the items
 * from the catalog and builds the final movements for the chosen kind and warehouse.
 */
import React from 'react';
import { ScrollView } from 'react-native';
import { mayEditCatalog } from '@/features/catalog/catalogAccess';
import { newItemAmong } from '@/features/catalog/itemTypes';
import ItemCategorySelectorComponent from '@/features/catalog/pickers/ItemCategorySelectorComponent';
import { editItems } from '@/features/catalog/storeItem';
import { ItemManager } from '@/features/draft/caches/ItemManager';
import SearchItemSelectorComponent from '@/features/picker/SearchItemSelectorComponent/SearchItemSelectorComponent';
import { getInventoryTypeAttributes } from '@/foundation/captions/inventoryAttributes';
import { formatAmount } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import { inventory } from '@/foundation/texts/inventories/inventory';
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { customItem } from '@/foundation/texts/orders/customItem';
import { type Item, ItemType, isCounted } from '@/models/catalog/Item';
import type { ItemCategory } from '@/models/catalog/ItemCategory';
import { Inventory, InventoryType, isOpeningBalanceInventoryType } from '@/models/inventory/Inventory';
import {
  type DraftMovement,
  type InventoryDraft,
  movementsForType,
  parseInventoryFromFileDraft,
  type UnmatchedLine,
} from '@/models/inventory/InventoryDraft';
import { InventoryMovementType } from '@/models/inventory/InventoryMovement';
import { getDefaultPlace, type Warehouse } from '@/models/inventory/Warehouse';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import ChoiceField from '@/ui/controls/ChoiceField';
import FactRow from '@/ui/lists/FactRow';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';
import { linesFor, withEntry } from './movements';
import { readCatalog } from './stockItems';
import { stockUnitOf, writeQuantity } from './stockQuantity';

const texts = textsOf(customItem, inventory, inventoryRecords);

interface State {
  inventoryType: InventoryType;
  /**
   * Goes through movementsForType whenever the list or the kind changes, so whoever sets one of
   * them has to do the same.
   */
  movements: DraftMovement[];
  unmatched: UnmatchedLine[];
  warehouses: Warehouse[];
  /**
   * Null until the warehouses have loaded, and afterwards too if none is the default. Both
   * matching a line and confirming need it.
   */
  selectedWarehouse: Warehouse | null;
}

/**
 * A function, so that the texts are looked up at each call and not once when the module loads.
 */
const REASONS = () => ({
  ambiguous: texts.inventory_from_file_ambiguous,
  not_stock_tracked: texts.inventory_from_file_not_stock,
  no_match: texts.inventory_from_file_no_match,
});

/** What was read on a delivery note, before it becomes a document. */
class InventoryFromFileSummaryView extends ScreenComponent<ScreenProps<{ draftSerialized?: string }>, State> {
  /**
   * Runs while the instance is being built: begin may use the props, but not the refs and flags
   * declared further down, which are not set yet.
   */
  override state: State = this.begin();

  private begin(): State {
    const { type, movements, unmatched } = this.readDraft();
    const lines = movementsForType(movements, type);
    return { inventoryType: type, movements: lines, unmatched, warehouses: [], selectedWarehouse: null };
  }

  private readDraft(): InventoryDraft {
    try {
      // A missing parameter is read as an empty object, and broken JSON ends in the catch with the
      // same, so the screen opens with a draft either way.
      return parseInventoryFromFileDraft(JSON.parse(this.props.route.params?.draftSerialized ?? '{}'));
    } catch (failure) {
      error('InventoryFromFileSummaryView/readDraft', failure);
      return parseInventoryFromFileDraft({});
    }
  }

  override async componentDidMount() {
    // Items change for other reasons too. Without isAdding, such a change would be taken for the
    // answer to the line being sought.
    this.listen('ITEM_CHANGED', ({ item }) => this.isAdding && this.handleOnPressItem(item));
    const owner = session().getOwner();
    // Taken before the request, so that after the wait it can tell whether the answer may still go
    // into the state.
    const isCurrent = this.turn('warehouses');
    if (!owner) return;
    try {
      const warehouses = await ItemManager.getInstance().getWarehouses(owner.userId, owner.businessId);
      if (isCurrent()) this.setState({ warehouses, selectedWarehouse: getDefaultPlace(warehouses) });
    } catch (failure) {
      // The screen stays usable: the list of warehouses remains empty, and confirming asks for one
      // instead of going on.
      error('InventoryFromFileSummaryView/loadWarehouses', failure);
    }
  }

  private items = React.createRef<InstanceType<typeof SearchItemSelectorComponent>>();
  private ways = React.createRef<InstanceType<typeof ActionSheet>>();
  private categories = React.createRef<InstanceType<typeof ItemCategorySelectorComponent>>();
  /** The line of the paper for which somebody looks for the item. */
  private sought: UnmatchedLine | null = null;
  /** She writes it into the catalog, and has found it then. */
  private isAdding = false;

  // What people do -------------------------------------------------------------------------------------------------------

  private handleOnTypeSelected = (inventoryType: InventoryType) =>
    this.setState(({ movements }) => ({ inventoryType, movements: movementsForType(movements, inventoryType) }));

  /**
   * An id that is not among the warehouses leaves the selection as it was.
   */
  private handleOnWarehouseSelected = (id: number) =>
    this.setState(({ warehouses, selectedWarehouse }) => ({
      selectedWarehouse: warehouses.find(one => one.id === id) ?? selectedWarehouse,
    }));

  private handleOnPressUnmatched = (line: UnmatchedLine) => {
    // Set before either way opens, because handleOnPressItem reads it when the item arrives.
    // isAdding is put back as well, in case an earlier addition was begun and left without saving.
    this.sought = line;
    this.isAdding = false;
    const find = () => this.items.current?.present();
    // Only a line without any match may become a new item, and only for those who may edit the
    // catalog. Everybody else goes straight to the search.
    if (line.reason !== 'no_match' || !mayEditCatalog()) return find();
    const add = () => this.categories.current?.present(undefined, ([category]) => this.addItem(line, category));
    this.ways.current?.present({
      title: line.name ?? undefined,
      actions: [
        { title: texts.inventory_from_file_find, icon: 'magnify', onPress: find },
        { title: texts.inventory_from_file_new, icon: 'plus', onPress: add },
      ],
    });
  };

  /** The paper says all of it but the price. */
  private addItem({ name, sku, barcode }: UnmatchedLine, category: ItemCategory) {
    // The new item does not come back through this call but as ITEM_CHANGED, which is heeded only
    // while this is set.
    this.isAdding = true;
    const about = { type: ItemType.PRODUCT, itemCategoryId: category.id, allowedStock: true };
    this.act(
      'InventoryFromFileSummaryView/addItem',
      () => newItemAmong(category.items ?? [], { ...about, name, sku, barcode }),
      item =>
        navigate(this.props.navigation, Screens.ITEM_SERVICE_DETAIL, {
          itemCategorySerialized: category.getSerialized(),
          itemSerialized: item.getSerialized(),
          isAside: true,
        }),
    );
  }

  /** Suppliers have names of their own for what they bring. What is new in the catalog is counted from now on. */
  private handleOnPressItem = (item: Item) => {
    // Held in a constant, since the field is cleared below and the callbacks at the end still need
    // this very line, even if another is pressed meanwhile.
    const { sought } = this;
    const { selectedWarehouse } = this.state;
    const { id, name } = item;
    const owner = session().getOwner();
    // Both are cleared before any request starts, so a further ITEM_CHANGED for the same item
    // finds isAdding false and does not add the line twice.
    this.sought = null;
    this.isAdding = false;
    this.items.current?.handleOnPressConfirm();
    // If one of these is lacking, the line stays among the unmatched and can be pressed again.
    if (!owner || !sought || !id || !selectedWarehouse?.id) return;
    const found = { itemId: id, itemName: name, quantity: sought.quantity, cost: sought.cost };
    // Begins as incoming whatever the kind is; movementsForType then receives it along with the
    // kind chosen at that time.
    const line = { ...found, warehouseId: selectedWarehouse.id, type: InventoryMovementType.IN };
    // An item that is counted already needs no request. Otherwise its stock is switched on first,
    // and the line moves over after that.
    const count = async () => isCounted(item) || editItems(owner, { itemIds: [id], allowedStock: true });
    // The updater works on the newest lists. It removes the line by identity and not by content,
    // so two equal lines of the paper are settled one at a time.
    this.act('InventoryFromFileSummaryView/handleOnPressItem', count, () =>
      this.setState(({ movements, unmatched, inventoryType }) => ({
        movements: movementsForType([...movements, line], inventoryType),
        unmatched: unmatched.filter(one => one !== sought),
      })),
    );
  };

  /** The catalog knows in which unit each item is kept. */
  handleOnPressConfirm = () => {
    const { inventoryType: type, movements, selectedWarehouse } = this.state;
    const owner = session().getOwner();
    if (!owner) return;
    // At least one movement and a warehouse are required. Unmatched lines do not hold the document
    // back; they are simply not part of it.
    if (!movements.length) return this.dialogComponent.current?.present({ title: texts.inventory_from_file_empty });
    if (!selectedWarehouse) return this.dialogComponent.current?.present({ title: texts.inventory_select_warehouse });
    const isCount = isOpeningBalanceInventoryType(type);
    const isBought = type === InventoryType.PURCHASE;
    const read = async () => {
      const { items } = await readCatalog(
        owner,
        movements.map(({ itemId }) => itemId),
      );
      // Finds the item of each movement by its id, so several movements of one item share the same
      // entry.
      const byId = new Map(items.map(item => [item.id, item]));
      // A movement becomes as many lines as linesFor gives for its item. If the catalog did not
      // return the item, it gives none and the movement drops out.
      return movements.flatMap(({ itemId, quantity, cost }) => {
        const item = byId.get(itemId);
        const lines = item ? linesFor(item, type, selectedWarehouse) : [];
        // The quantity of the draft is taken to be in the item's own stock unit. The item! holds,
        // since without an item lines is empty and this callback does not run. The cost is kept
        // for purchases alone.
        return lines.map(line =>
          withEntry(line, { amount: quantity, unit: stockUnitOf(item!) }, isCount).copyWith({
            cost: isBought ? cost : null,
          }),
        );
      });
    };
    this.act('InventoryFromFileSummaryView/handleOnPressConfirm', read, inventoryMovements => {
      // The state does not hold the reference, so the draft is read from the route once more for
      // it.
      const document = new Inventory().copyWith({ type, reference: this.readDraft().reference, inventoryMovements });
      navigate(this.props.navigation, Screens.INVENTORY_MOVEMENT_DETAIL, {
        inventorySerialized: document.getSerialized(),
      });
    });
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderMovement = ({ itemId, itemName, quantity, cost, type }: DraftMovement, place: number) => {
    // The draft keeps the direction in type, so an outgoing 5 is turned into -5 for display.
    const amount = writeQuantity(type === InventoryMovementType.OUT ? -quantity : quantity);
    // The same rule as on confirming: a cost counts for purchases alone. A cost of 0 is still
    // shown, as only null means that there is none.
    const isPriced = cost !== null && this.state.inventoryType === InventoryType.PURCHASE;
    return (
      <FactRow
        key={place}
        label={itemName ?? `${texts.inventory_item} ${itemId}`}
        value={isPriced ? `${amount} × ${formatAmount(session().getCurrency(), cost)}` : amount}
        testID="inventory-from-file-movement"
      />
    );
  };

  private renderUnmatched = (line: UnmatchedLine, place: number) => {
    const { name, sku, barcode, quantity, reason } = line;
    // The title is the first of name, sku and barcode that is not null. The subtitle leaves out
    // what is empty: a quantity of 3 with a sku and no barcode gives three parts, namely 3, the
    // reason and the sku.
    return (
      <OptionRowComponent
        key={place}
        title={name ?? sku ?? barcode ?? texts.inventory_item}
        subtitle={[writeQuantity(quantity), REASONS()[reason], sku, barcode].filter(Boolean).join(' · ')}
        onPress={() => this.handleOnPressUnmatched(line)}
        testID="inventory-from-file-unmatched"
      />
    );
  };

  override render() {
    // The action sheet and both selectors stand beside the scrolled list at all times, because the
    // handlers open them through their refs.
    const { inventoryType, movements, unmatched, warehouses, selectedWarehouse } = this.state;
    const types = Object.values(InventoryType).map(value => ({ value, title: getInventoryTypeAttributes(value).text }));
    return this.frame(
      { title: texts.inventory_from_file_summary, back: true, testIDPrefix: 'inventory-from-file' },
      <>
        <ScrollView style={this.theme.flex_1} contentContainerStyle={[this.theme.tablet_center, this.theme.pb24]}>
          <Section fields>
            <ChoiceField
              value={inventoryType}
              onChange={this.handleOnTypeSelected}
              options={types}
              placeholder={texts.inventory_kind}
              testID="inventory-from-file-type"
            />
            <ChoiceField
              value={selectedWarehouse?.id ?? null}
              onChange={this.handleOnWarehouseSelected}
              options={warehouses.map(({ id, name }) => ({ value: id, title: name ?? '' }))}
              placeholder={texts.inventory_warehouse}
              testID="inventory-from-file-warehouse"
            />
          </Section>
          {movements.length > 0 && (
            <Section title={texts.inventory_from_file_matched}>{movements.map(this.renderMovement)}</Section>
          )}
          {unmatched.length > 0 && (
            <Section title={texts.inventory_from_file_unmatched}>{unmatched.map(this.renderUnmatched)}</Section>
          )}
        </ScrollView>
        <ActionBar
          main={{
            title: texts.word_continue,
            onPress: this.handleOnPressConfirm,
            testID: 'inventory-from-file-confirm',
          }}
        />
        <ActionSheet ref={this.ways} testID="inventory-from-file-ways" />
        <ItemCategorySelectorComponent
          ref={this.categories}
          title={texts.order_custom_item_category}
          navigation={this.props.navigation}
        />
        <SearchItemSelectorComponent
          ref={this.items}
          navigation={this.props.navigation}
          inventory
          countable={mayEditCatalog()}
          singleSelect
          cashDiscounts={false}
          businessId={session().getOwner()?.businessId}
          userId={session().getOwner()?.userId}
          onPressItem={this.handleOnPressItem}
          testIDPrefix="inventory-from-file-items"
        />
      </>,
    );
  }
}

export default withAppearance(InventoryFromFileSummaryView);
