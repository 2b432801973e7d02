/*
 * Edits one line of an expense in a sheet: which item it is, whether it is goods or a service, how
 * much of it there is, and where it is kept. Opening a line resets the fields of the instance and
 * loads warehouses, lots and the item, and the render methods read those fields together with the
 * line. Edits go out through change(), while the loaded lists and the chosen unit live outside
 * React state and need forceUpdate() to show. A line without a catalog item can be matched to one
 * in a picker, which then fills the line.
 */
import React, { type ReactNode } from 'react';
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { InventoryApi } from '@/api/inventory';
import { ItemManager } from '@/features/draft/caches/ItemManager';
import { PlaceFields } from '@/features/inventory/MovementFields';
import { inUnit, measureOf, stockUnitOf, usualUnitOf } from '@/features/inventory/stockQuantity';
import SearchItemSelectorComponent from '@/features/picker/SearchItemSelectorComponent/SearchItemSelectorComponent';
import { getItemTypeAttributes } from '@/foundation/captions/catalogAttributes';
import { getPrettyUnit } from '@/foundation/captions/units';
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import { expense } from '@/foundation/texts/expense';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { type Item, ItemType } from '@/models/catalog/Item';
import { ItemMeasure, ItemUnits } from '@/models/catalog/ItemUnits';
import { getUnitsForMeasure } from '@/models/catalog/units';
import type { ExpenseLine } from '@/models/documents/Expense';
import type { InventoryLot } from '@/models/inventory/InventoryLot';
import { getDefaultPlace, type Warehouse } from '@/models/inventory/Warehouse';
import { withAppearance } from '@/ui/base/BaseComponent';
import AmountField from '@/ui/controls/AmountField';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import FactRow from '@/ui/lists/FactRow';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Panel from '@/ui/parts/Panel';
import Section from '@/ui/parts/Section';
import { DocumentLineSheet, type LineQuestion, type LineSheetProps } from '../invoices/editor/DocumentLineSheet';
import { aboutItem } from './catalogLine';

const texts = textsOf(expense);

const TYPES = [ItemType.PRODUCT, ItemType.SERVICE] as const;

interface ExpenseLineSheetProps extends LineSheetProps {
  /** What came with the bill is in the stock already, and stays where it is. */
  isReceived?: boolean;
}

/**
 * Reads the cache at once, so it can run while rendering; loadPlaces() asks for the item
 * beforehand, and renderMeasure() shows nothing as long as there is none.
 */
const itemOf = ({ itemId }: ExpenseLine) => ItemManager.getInstance().retrieveItem(itemId);

/** A line of something bought, and where the goods go. */
class ExpenseLineEditorComponent extends DocumentLineSheet<ExpenseLine> {
  private warehouses: readonly Warehouse[] = [];
  private lots: readonly InventoryLot[] = [];
  /** In which the bill says how much it is, once somebody has chosen it. */
  private quantityUnit: ItemUnits | null = null;
  /** It stands on the bill under a name that the catalog does not know. */
  private isUnknown = false;
  private picker = React.createRef<InstanceType<typeof SearchItemSelectorComponent>>();

  protected override opened(question: LineQuestion<ExpenseLine>) {
    super.opened(question);
    // Decided once per opening, so the picker stays mounted even after a match has given the line
    // its itemId.
    this.isUnknown = !question.isNew && !question.line.itemId && !this.props.withoutCatalog;
    // Lots and unit belong to the line before; without this its lots would be offered for the new
    // one until the load is done.
    this.lots = [];
    this.quantityUnit = null;
    this.loadPlaces(question.line);
  }

  /** Those of an item that was opened before come too late. */
  private async loadPlaces({ itemId }: ExpenseLine) {
    const { userId, businessId } = session().getOwner() ?? {};
    // Taken before the first await, so that a later opening can outdate this load.
    const isCurrent = this.turn('places');
    const items = ItemManager.getInstance();
    // Warehouses from the cache serve until the answer comes, and stay if the load fails, so
    // trackStock() can find a default place early.
    this.warehouses = items.peekWarehouses(userId, businessId) ?? [];
    try {
      // One rejected call rejects them all, and then neither list is replaced. The third result is
      // not read: it is awaited so that itemOf() can find the item when forceUpdate() draws the
      // sheet. A line without itemId asks for no lots and names no items.
      const [warehouses, lots] = await Promise.all([
        items.getWarehouses(userId, businessId),
        itemId ? ConnectionManager.getInstance(InventoryApi).retrieveLots(userId, businessId, itemId) : [],
        items.ensureItems(itemId ? [itemId] : []),
      ]);
      if (!isCurrent()) return;
      this.warehouses = warehouses;
      this.lots = lots;
      this.forceUpdate();
    } catch (failure) {
      error('ExpenseLineEditorComponent/loadPlaces', failure);
    }
  }

  private get isReceived() {
    return (this.props as ExpenseLineSheetProps).isReceived === true;
  }

  /**
   * A line whose type is not set counts as goods, as it does in renderType().
   */
  protected override hasStock({ type }: ExpenseLine) {
    return type !== ItemType.SERVICE;
  }

  protected override problemOf({ trackInventory, warehouseId }: ExpenseLine) {
    return trackInventory && !warehouseId ? texts.expense_select_warehouse : null;
  }

  protected override trackStock(trackInventory: boolean) {
    // Bin and lot are cleared either way, because they belong to the former place. If there is no
    // default place, the line is tracked with warehouseId null, and problemOf() then asks for a
    // warehouse.
    const place = trackInventory ? (getDefaultPlace(this.warehouses)?.id ?? null) : null;
    this.change({ trackInventory, warehouseId: place, inventoryBinId: null, inventoryLotId: null });
  }

  // What was bought, and how much ------------------------------------------------------------------------------------------

  /** A service has no place in a warehouse. */
  private handleTypeChange = (type: ItemType) =>
    this.change(
      type === ItemType.SERVICE
        ? { type, trackInventory: false, warehouseId: null, inventoryBinId: null, inventoryLotId: null }
        : { type },
    );

  /**
   * A type other than SERVICE, or none, is shown as PRODUCT. Going from service back to product
   * changes the type alone, so the tracking that was switched off stays off.
   */
  private renderType({ type }: ExpenseLine) {
    return (
      <ChoiceChips<ItemType>
        choices={TYPES.map(value => ({ value, text: getItemTypeAttributes(value).text }))}
        value={type === ItemType.SERVICE ? ItemType.SERVICE : ItemType.PRODUCT}
        onChange={this.handleTypeChange}
        testID={`${this.props.testID}-type`}
      />
    );
  }

  /**
   * The unit decides only how the quantity is shown and typed; the line keeps its quantity, so
   * change() is not called.
   */
  private handleSelectQuantityUnit = (unit: ItemUnits) => {
    this.quantityUnit = unit;
    this.forceUpdate();
  };

  /** The bill says how much of it there is and what it costs; all else is as in the catalog. */
  private handleOnItem = (item: Item) => {
    this.picker.current?.handleOnPressConfirm();
    const { id: itemId, name: title, itemCategoryId } = item;
    // With addToInventory false, more() no longer treats the line as something new to the catalog.
    // What aboutItem() returns is spread later, so its values win where both name the same field.
    const about = { itemId, title, itemCategoryId, addToInventory: false };
    this.change({ ...about, ...aboutItem(item, getDefaultPlace(this.warehouses)) });
  };

  private renderMatch() {
    return (
      <Panel>
        <OptionRowComponent
          icon="tag-outline"
          title={texts.expense_match}
          subtitle={texts.expense_match_text}
          onPress={() => this.picker.current?.present({ showCategories: true })}
          testID={`${this.props.testID}-match`}
        />
      </Panel>
    );
  }

  /** Whoever buys by weight types that, in the unit of the bill, and the quantity of the line follows. */
  private renderMeasure(line: ExpenseLine) {
    const item = itemOf(line);
    if (!item || measureOf(item) === ItemMeasure.GENERAL) return null;
    const { testID } = this.props;
    const own = usualUnitOf(item);
    // The unit of the line's own quantity is left out, so the field below always converts.
    const units = getUnitsForMeasure(measureOf(item)).filter(unit => unit !== own && unit !== ItemUnits.EACH);
    // Until a chip is pressed, an item counted by EACH starts with its stock unit, and others with
    // the first unit that is left.
    const unit = this.quantityUnit ?? (own === ItemUnits.EACH ? stockUnitOf(item) : units[0]);
    // Six decimals keep floating-point noise out of the line: 0.30000000000000004 becomes
    // "0.300000" and then 0.3. An emptied field stays null and does not turn into 0.
    const convert = (amount: number | null, from: ItemUnits, to: ItemUnits) =>
      amount === null ? null : Number(inUnit(amount, from, to, item).toFixed(6));
    // The amount field is keyed by the unit, so another chip mounts a fresh field with the
    // converted amount, and nothing typed in the former unit stays behind.
    return (
      <>
        <ChoiceChips
          choices={units.map(value => ({ value, text: getPrettyUnit(value) }))}
          value={unit}
          onChange={this.handleSelectQuantityUnit}
          testID={`${testID}-unit`}
        />
        <Panel fields>
          <AmountField
            key={unit}
            kind="measure"
            placeholder={fillText(texts.expense_in_stock_unit, { unit: getPrettyUnit(unit).toLowerCase() })}
            value={convert(line.quantity, own, unit)}
            onChange={amount => this.change({ quantity: convert(amount, unit, own) })}
            testID={`${testID}-weight`}
          />
        </Panel>
      </>
    );
  }

  /**
   * The match row goes as soon as handleOnItem() has set an itemId, although isUnknown stays true.
   */
  protected override measure(line: ExpenseLine) {
    return (
      <View style={this.theme.mt12}>
        {line.itemId ? this.renderMeasure(line) : this.renderType(line)}
        {this.isUnknown && !line.itemId && this.renderMatch()}
      </View>
    );
  }

  protected override keptText() {
    return texts.expense_kept_text;
  }

  /** Where goods lie that have arrived. */
  private renderPlace({ warehouseId, inventoryBinId, inventoryLotId }: ExpenseLine) {
    // A place that is not in the loaded lists has no name here and gets no row, so rows can appear
    // late, when loadPlaces() is done.
    const warehouse = this.warehouses.find(({ id }) => id === warehouseId);
    const places = [
      [texts.expense_warehouse, warehouse?.name],
      [texts.expense_bin, warehouse?.inventoryBins?.find(({ id }) => id === inventoryBinId)?.name],
      [texts.expense_lot, this.lots.find(({ id }) => id === inventoryLotId)?.lotNumber],
    ] as const;
    return places.map(([label, name]) => name && <FactRow key={label} label={label} value={name} />);
  }

  /**
   * The chosen objects are taken out of the answer, and only the rest of it goes into the line.
   */
  private renderPlaceFields = (line: ExpenseLine) => (
    <PlaceFields
      line={line}
      warehouses={this.warehouses}
      lots={this.lots}
      onChange={({ warehouse, inventoryBin, inventoryLot, ...place }) => this.change(place as Partial<ExpenseLine>)}
      testID={`${this.props.testID}-place`}
    />
  );

  protected override more(line: ExpenseLine): ReactNode {
    // What is new in the catalog is asked about with that.
    const isAsked = !!line.itemId && line.allowedStock === true;
    // For a catalog item allowedStock decides, for a new one addToInventory. A new line with both
    // trackInventory and addToInventory true shows its place without the switch; a matched line
    // with allowedStock false and addToInventory false shows nothing.
    const isKept = line.trackInventory === true && (isAsked || line.addToInventory === true);
    if (!isAsked)
      return (
        isKept && (
          <Section title={texts.expense_inventory} fields={!this.isReceived}>
            {this.isReceived ? this.renderPlace(line) : this.renderPlaceFields(line)}
          </Section>
        )
      );
    // For received goods the switch gets no handler and the place is shown as facts, so neither
    // can change the line.
    return (
      <>
        <Section title={texts.expense_inventory}>
          <SwitchRowComponent
            title={texts.expense_track_inventory}
            subtitle={texts.expense_track_inventory_text}
            active={line.trackInventory === true}
            onChange={this.isReceived ? undefined : isStocked => this.trackStock(isStocked)}
            testID={`${this.props.testID}-track`}
          />
          {isKept && this.isReceived && this.renderPlace(line)}
        </Section>
        {isKept && !this.isReceived && <Panel fields>{this.renderPlaceFields(line)}</Panel>}
      </>
    );
  }

  /**
   * For a line that is not unknown the picker is not mounted; its ref is then null, and the
   * optional calls on it do nothing.
   */
  override render() {
    const { userId, businessId } = session().getOwner() ?? {};
    return (
      <>
        {super.render()}
        {this.isUnknown && (
          <SearchItemSelectorComponent
            ref={this.picker}
            userId={userId}
            businessId={businessId}
            showCategories
            showSalesCategories
            singleSelect
            cashDiscounts={false}
            validateOverlaps={false}
            onPressItem={this.handleOnItem}
            testIDPrefix={`${this.props.testID}-items`}
          />
        )}
      </>
    );
  }
}

export default withAppearance(ExpenseLineEditorComponent);
