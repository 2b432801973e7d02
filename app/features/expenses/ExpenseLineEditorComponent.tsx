import type { ReactNode } from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { InventoryApi } from '@/api/inventory';
import { ItemManager } from '@/features/draft/caches/ItemManager';
import { PlaceFields } from '@/features/inventory/MovementFields';
import { comesInPieces, fromStock, stockUnitOf, toStock } from '@/features/inventory/stockQuantity';
import { getPrettyUnit } from '@/foundation/captions/units';
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import { expense } from '@/foundation/texts/expense';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { ItemUnits } from '@/models/catalog/ItemUnits';
import type { ExpenseLine } from '@/models/documents/Expense';
import type { InventoryLot } from '@/models/inventory/InventoryLot';
import { getDefaultPlace, type Warehouse } from '@/models/inventory/Warehouse';
import { withAppearance } from '@/ui/base/BaseComponent';
import AmountField from '@/ui/controls/AmountField';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Panel from '@/ui/parts/Panel';
import Section from '@/ui/parts/Section';
import { DocumentLineSheet, type LineQuestion, type LineSheetProps } from '../invoices/editor/DocumentLineSheet';

const texts = textsOf(expense);

interface ExpenseLineSheetProps extends LineSheetProps {
  /** What came with the bill is in the stock already, and stays where it is. */
  isReceived?: boolean;
}

const itemOf = ({ itemId }: ExpenseLine) => ItemManager.getInstance().retrieveItem(itemId);

/** A line of something bought, and where the goods go. */
class ExpenseLineEditorComponent extends DocumentLineSheet<ExpenseLine> {
  private warehouses: readonly Warehouse[] = [];
  private lots: readonly InventoryLot[] = [];

  protected override opened(question: LineQuestion<ExpenseLine>) {
    super.opened(question);
    this.lots = [];
    this.loadPlaces(question.line);
  }

  /** Those of an item that was opened before come too late. */
  private async loadPlaces({ itemId }: ExpenseLine) {
    const { userId, businessId } = session().getOwner() ?? {};
    const isCurrent = this.turn('places');
    const items = ItemManager.getInstance();
    this.warehouses = items.peekWarehouses(userId, businessId) ?? [];
    try {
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

  protected override problemOf({ trackInventory, warehouseId }: ExpenseLine) {
    return trackInventory && !warehouseId ? texts.expense_select_warehouse : null;
  }

  private handleToggleTrackInventory = (trackInventory: boolean) => {
    const place = trackInventory ? (getDefaultPlace(this.warehouses)?.id ?? null) : null;
    this.change({ trackInventory, warehouseId: place, inventoryBinId: null, inventoryLotId: null });
  };

  /** Whoever buys by weight types that, and the pieces follow. */
  private renderWeight(line: ExpenseLine) {
    const item = itemOf(line);
    if (!item || !comesInPieces(item)) return null;
    const unit = getPrettyUnit(stockUnitOf(item)).toLowerCase();
    return (
      <Panel fields>
        <AmountField
          kind="measure"
          placeholder={fillText(texts.expense_in_stock_unit, { unit })}
          value={line.quantity === null ? null : toStock(line.quantity, ItemUnits.EACH, item)}
          onChange={amount =>
            this.change({
              quantity: amount === null ? null : Number(fromStock(amount, ItemUnits.EACH, item).toFixed(6)),
            })
          }
          testID={`${this.props.testID}-weight`}
        />
      </Panel>
    );
  }

  protected override more(line: ExpenseLine): ReactNode {
    const { testID } = this.props;
    // What is new in the catalog is asked about with that.
    const isAsked = !!line.itemId && line.allowedStock === true;
    const isKept = line.trackInventory === true && (isAsked || line.addToInventory === true);
    if (!isAsked && !isKept) return null;
    return (
      <>
        {this.renderWeight(line)}
        <Section title={texts.expense_inventory}>
          {isAsked && (
            <SwitchRowComponent
              title={texts.expense_track_inventory}
              subtitle={texts.expense_track_inventory_text}
              active={line.trackInventory === true}
              onChange={this.isReceived ? undefined : this.handleToggleTrackInventory}
              testID={`${testID}-track`}
            />
          )}
        </Section>
        {isKept && !this.isReceived && (
          <Panel fields>
            <PlaceFields
              line={line}
              warehouses={this.warehouses}
              lots={this.lots}
              onChange={({ warehouse, inventoryBin, inventoryLot, ...place }) =>
                this.change(place as Partial<ExpenseLine>)
              }
              testID={`${testID}-place`}
            />
          </Panel>
        )}
      </>
    );
  }
}

export default withAppearance(ExpenseLineEditorComponent);
