import { createContext, useContext, useSyncExternalStore } from 'react';
import ItemProfessionalComponent, {
  getItemCellHeight,
  type ItemCellLook,
  type ItemCellProps,
} from '@/features/picker/cells/ItemProfessionalComponent';
import LargeItemComponent, { LARGE_CELL_HEIGHT } from '@/features/picker/cells/LargeItemComponent';
import type { Item } from '@/models/catalog/Item';
import type { Row } from '@/ui/lists/RowComponent';
import type { PickerLines } from './PickerLines';

/** What the cells of one picker have in common. */
export interface CellHost {
  lines: PickerLines;
  /** Their look and what a press does; another object when the layout changes. */
  cell: ItemCellProps;
  priceOf: (item: Item) => Item;
  /** A line typed by hand, shown among the items. */
  isTypedLine: (item: Item) => boolean;
}

/** The picker around the cells: a catalog's rows outlive it, and serve the next one. */
export const CellHostContext = createContext<CellHost | null>(null);

/** Redraws itself when its own quantity changes, so that a tap costs one cell and not the list. */
const PickerItemCell = ({ item }: { item: Item }) => {
  const { lines, cell, priceOf, isTypedLine } = useContext(CellHostContext)!;
  const quantity = useSyncExternalStore(lines.watch, () => (isTypedLine(item) ? 1 : lines.quantityOf(item.id)));
  const Cell = cell.large ? LargeItemComponent : ItemProfessionalComponent;
  return (
    <Cell
      {...cell}
      item={priceOf(item)}
      quantity={quantity}
      selected={quantity > 0}
      singleUnit={isTypedLine(item)}
      testIDPrefix={cell.testIDPrefix && `${cell.testIDPrefix}-item-${item.id}`}
    />
  );
};

/** An item's place in the list. Its cell is made only when it comes into view. */
export class DeferredItemProfessionalRow implements Row {
  private readonly size: number;

  constructor(
    private readonly item: Item,
    look: ItemCellLook,
  ) {
    this.size = look.large ? LARGE_CELL_HEIGHT : getItemCellHeight(item, look);
  }

  getSize() {
    return this.size;
  }

  getKey() {
    return `item ${this.item.id}`;
  }

  renderComponent() {
    return <PickerItemCell item={this.item} />;
  }
}
