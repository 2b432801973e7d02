import type { StyleProp, ViewStyle } from 'react-native';
import type { Item } from '@/models/Item';
import type { ItemCategory } from '@/models/ItemCategory';
import type { Row } from '@/ui/RowComponent';
import { layoutRows } from '@/ui/rowLayout';
import ItemCategoryHeaderComponent from '../ItemCategoryHeaderComponent';
import { DeferredItemProfessionalRow } from './DeferredItemProfessionalRow';

/** Titles and messages take the whole width, whatever the number of columns. */
export const isWide = (row: Row) => !(row instanceof DeferredItemProfessionalRow);

/** The items under the names of their categories, in the categories' order. */
export function buildSectionedData(
  items: readonly Item[],
  categories: readonly ItemCategory[],
  rowOf: (item: Item) => Row,
  style?: StyleProp<ViewStyle>,
): Row[] {
  const groups = new Map<number, Row[]>();
  for (const item of items) {
    const id = Number(item.itemCategoryId);
    const group = groups.get(id);
    if (group) group.push(rowOf(item));
    else groups.set(id, [rowOf(item)]);
  }
  return categories.flatMap(itemCategory => {
    const group = groups.get(Number(itemCategory.id));
    return group ? [new ItemCategoryHeaderComponent({ itemCategory, style }), ...group] : [];
  });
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
