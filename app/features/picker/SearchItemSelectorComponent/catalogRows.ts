import ItemCategoryHeaderComponent from '@/features/picker/cells/ItemCategoryHeaderComponent';
import type { ItemCellLook } from '@/features/picker/cells/ItemProfessionalComponent';
import { LARGE_GAP } from '@/features/picker/cells/LargeItemComponent';
import type { Item } from '@/models/catalog/Item';
import type { ItemCategory } from '@/models/catalog/ItemCategory';
import type { Row } from '@/ui/lists/RowComponent';
import { layoutRows } from '@/ui/lists/rowLayout';
import { DeferredItemProfessionalRow } from './DeferredItemProfessionalRow';

/** Titles and messages take the whole width, whatever the number of columns. */
export const isWide = (row: Row) => !(row instanceof DeferredItemProfessionalRow);

/** Half of the gap between cells side by side. */
export const GAP_STYLE = { marginHorizontal: 6 };
export const LARGE_GAP_STYLE = { marginHorizontal: LARGE_GAP / 2 };

/** The rows of a catalog. The same item keeps its row, so a list draws only what is new to it. */
export class CatalogRows {
  private readonly rows = new Map<Item, Row>();
  private sections?: Row[];

  constructor(
    private readonly items: readonly Item[],
    private readonly categories: readonly ItemCategory[],
    private readonly look: ItemCellLook,
  ) {}

  rowOf = (item: Item): Row => {
    let row = this.rows.get(item);
    if (!row) this.rows.set(item, (row = new DeferredItemProfessionalRow(item, this.look)));
    return row;
  };

  /** The items under the names of their categories, in the categories' order. */
  buildSectionedData(): Row[] {
    if (this.sections) return this.sections;
    const groups = new Map<number, Row[]>();
    for (const item of this.items) {
      const id = Number(item.itemCategoryId);
      const group = groups.get(id);
      if (group) group.push(this.rowOf(item));
      else groups.set(id, [this.rowOf(item)]);
    }
    const style = this.look.large ? LARGE_GAP_STYLE : this.look.uniformListHeight && GAP_STYLE;
    this.sections = this.categories.flatMap(itemCategory => {
      const group = groups.get(Number(itemCategory.id));
      return group ? [new ItemCategoryHeaderComponent({ itemCategory, style }), ...group] : [];
    });
    return this.sections;
  }
}

export interface Section {
  categoryId: number | null;
  top: number;
}

/** Where each category begins in the list. */
export const sectionsOf = (rows: Row[], columns: number): Section[] =>
  layoutRows(rows, columns, isWide).flatMap(({ top, rows: [first] }) =>
    first instanceof ItemCategoryHeaderComponent ? [{ categoryId: first.props.itemCategory.id, top }] : [],
  );
