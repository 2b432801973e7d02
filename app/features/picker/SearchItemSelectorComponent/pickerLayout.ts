import { Dimensions } from 'react-native';
import { LayoutCategoryDirection } from '@/ui/base/AppearanceManager';
import { LARGE_CELL_WIDTH, LARGE_GAP } from '../cells/LargeItemComponent';
import type { PickerProps } from './PickerProps';

/** When one of these changes, the cells are made anew. */
export const LAYOUT_PROPS = [
  'itemLayoutDirection',
  'itemColumnLayout',
  'extended',
  'showSections',
  'fillContent',
  'kioskFavoriteItemIds',
  'kioskCatalogOnly',
  'large',
] as const;

/** From this width on, two cells fit side by side without crowding. */
const DOUBLE_WIDTH = 640;

/** Beside the cart, a picker has two thirds of the window. */
const widthOf = ({ extended, fillContent }: PickerProps) =>
  Dimensions.get('window').width * (extended && !fillContent ? 2 / 3 : 1);

/** No cell is narrower, however many columns were chosen for larger screens. */
const NARROWEST = 160;

const LARGE_SIDE = 24;

export function columnsOf(props: PickerProps): number {
  const width = widthOf(props);
  if (props.large)
    return Math.max(1, Math.floor((width - 2 * LARGE_SIDE + LARGE_GAP) / (LARGE_CELL_WIDTH + LARGE_GAP)));
  const wanted = props.itemColumnLayout ?? (width >= DOUBLE_WIDTH ? 2 : 1);
  return Math.max(1, Math.min(wanted, Math.floor(width / NARROWEST)));
}

export const cellWidthOf = (props: PickerProps) => widthOf(props) / columnsOf(props);

/** Cells side by side bring half of the gap between them along. */
export const sideSpaceOf = ({ fillContent, large }: PickerProps, columns: number) =>
  large ? LARGE_SIDE - LARGE_GAP / 2 : (fillContent ? 16 : 24) - (columns > 1 ? 6 : 0);

/** A column of categories needs a screen that is wide enough for items beside it. */
export const hasCategoryColumn = ({ categoryDirection, ...props }: PickerProps) =>
  categoryDirection === LayoutCategoryDirection.VERTICAL && widthOf(props) >= DOUBLE_WIDTH;
