/*
 * Holds the form fields for one movement line: `PlaceFields` for warehouse, shelf and lot, and
 * `QuantityFields` for amount, unit and cost. Neither keeps state; both draw the values they are
 * given and report changes upward, so the parent must feed the new values back in. Place changes
 * are reported as partial movements with the id and its object side by side, whereas an entry is
 * reported whole.
 */
import { getPrettyUnit } from '@/foundation/captions/units';
import { inventory } from '@/foundation/texts/inventories/inventory';
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import type { Item } from '@/models/catalog/Item';
import { ItemUnits } from '@/models/catalog/ItemUnits';
import { getUnitsForMeasure } from '@/models/catalog/units';
import type { InventoryLot } from '@/models/inventory/InventoryLot';
import type { InventoryMovement } from '@/models/inventory/InventoryMovement';
import type { Warehouse } from '@/models/inventory/Warehouse';
import AmountField from '@/ui/controls/AmountField';
import ChoiceField from '@/ui/controls/ChoiceField';
import Pair from '@/ui/parts/Pair';
import type { Entry } from './movements';
import { inUnit, measureOf, stockUnitOf } from './stockQuantity';

const texts = textsOf(inventory, inventoryRecords);

interface PlaceFieldsProps {
  line: Pick<InventoryMovement, 'warehouseId' | 'inventoryBinId' | 'inventoryLotId'>;
  warehouses: readonly Warehouse[];
  lots: readonly InventoryLot[];
  /**
   * Receives just the fields that change, so the parent has to merge them into the line and not
   * replace it.
   */
  onChange: (change: Partial<InventoryMovement>) => void;
  testID: string;
}

/**
 * Puts a choice with the value null ahead of the others, so a shelf or lot once chosen can be
 * taken back. The warehouse field does without it and offers no empty choice.
 */
const options = <One extends { id: number | null }>(
  none: string,
  ones: readonly One[],
  nameOf: (one: One) => string,
) => [{ title: none, value: null }, ...ones.map(one => ({ title: nameOf(one), value: one.id }))];

/** Where a line takes from or puts into. The shelves are those of its warehouse. */
export const PlaceFields = ({ line, warehouses, lots, onChange, testID }: PlaceFieldsProps) => {
  // An unknown or unset warehouse gives null and thus no bins, which hides the shelf field
  // altogether.
  const warehouse = warehouses.find(({ id }) => id === line.warehouseId) ?? null;
  const bins = warehouse?.inventoryBins ?? [];
  // A shelf belongs to one warehouse, so choosing a warehouse clears the shelf. Otherwise the line
  // could point to a shelf of the previous one. The object is set along with the id to keep the
  // two in step, and the lot is left as it was.
  const choose = (id: number) =>
    onChange({
      warehouseId: id,
      warehouse: warehouses.find(one => one.id === id) ?? null,
      inventoryBinId: null,
      inventoryBin: null,
    });
  return (
    <>
      <ChoiceField
        value={line.warehouseId}
        onChange={choose}
        options={warehouses.map(({ id, name }) => ({ title: name ?? '', value: id }))}
        placeholder={texts.inventory_warehouse}
        testID={`${testID}-warehouse`}
      />
      {bins.length > 0 && (
        <ChoiceField
          value={line.inventoryBinId}
          onChange={id => onChange({ inventoryBinId: id, inventoryBin: bins.find(one => one.id === id) ?? null })}
          options={options(texts.inventory_bin_none, bins, ({ name }) => name ?? '')}
          placeholder={texts.inventory_bin}
          testID={`${testID}-bin`}
        />
      )}
      {lots.length > 0 && (
        <ChoiceField
          value={line.inventoryLotId}
          onChange={id => onChange({ inventoryLotId: id, inventoryLot: lots.find(one => one.id === id) ?? null })}
          options={options(texts.inventory_lot_none, lots, ({ lotNumber }) => lotNumber ?? '')}
          placeholder={texts.inventory_lot_one}
          testID={`${testID}-lot`}
        />
      )}
    </>
  );
};

interface QuantityFieldsProps {
  item: Item;
  entry: Entry;
  /**
   * Counted per stock unit, whatever unit the amount is typed in. Both null and 0 show as an empty
   * field.
   */
  cost: number | null;
  isCount: boolean;
  /**
   * Gets amount and unit together, since an amount means nothing without its unit.
   */
  onChange: (entry: Entry) => void;
  onChangeCost: (cost: number | null) => void;
  /** Most people only say how much. */
  onDone: () => void;
  testID: string;
}

/** How much, in whichever unit, and what it has cost in that of the stock. Another unit keeps the exact amount. */
export const QuantityFields = (props: QuantityFieldsProps) => {
  const { item, entry, cost, isCount, onChange, onChangeCost, onDone, testID } = props;
  const { amount, unit } = entry;
  // Offers the units of the item's own measure, so a change of unit is a conversion within that
  // measure.
  const units = getUnitsForMeasure(measureOf(item));
  // Switching the unit converts the amount instead of keeping the digits: 1.5 kilograms become
  // 1500 grams. An empty amount stays null and does not turn into 0.
  const change = (other: Entry['unit']) =>
    onChange({ unit: other, amount: amount === null ? null : inUnit(amount, unit, other, item) });
  // Typing keeps the unit and replaces the amount, while the unit field goes through `change`.
  // Submitting the amount calls `onDone` right away, so the cost can be skipped.
  return (
    <>
      <Pair>
        <AmountField
          kind="measure"
          value={amount}
          onChange={typed => onChange({ unit, amount: typed })}
          placeholder={isCount ? texts.inventory_counted : texts.inventory_quantity}
          selectTextOnFocus
          autoFocus
          onSubmitEditing={onDone}
          testID={`${testID}-quantity`}
        />
        <ChoiceField
          value={unit}
          onChange={change}
          options={units.map(value => ({ title: getPrettyUnit(value), value }))}
          placeholder={texts.inventory_unit}
          testID={`${testID}-unit`}
        />
      </Pair>
      <AmountField
        value={cost || null}
        onChange={onChangeCost}
        placeholder={
          stockUnitOf(item) === ItemUnits.EACH
            ? texts.inventory_cost_each
            : fillText(texts.inventory_cost, { unit: getPrettyUnit(stockUnitOf(item)).toLowerCase() })
        }
        testID={`${testID}-cost`}
      />
    </>
  );
};
