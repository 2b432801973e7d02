import { Dimensions } from 'react-native';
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
] as const;

/** From this width on, two cells fit side by side without crowding. */
const DOUBLE_WIDTH = 640;

/** Beside the cart, a picker has two thirds of the window. */
const widthOf = ({ extended, fillContent }: PickerProps) =>
  Dimensions.get('window').width * (extended && !fillContent ? 2 / 3 : 1);

export const columnsOf = (props: PickerProps): number =>
  props.itemColumnLayout ?? (widthOf(props) >= DOUBLE_WIDTH ? 2 : 1);

/** Cells side by side bring half of the gap between them along. */
export const sideSpaceOf = ({ extended }: PickerProps, columns: number) => (extended ? 16 : 24) - (columns > 1 ? 6 : 0);

/** A cell of less has no room for texts and the stepper side by side. */
const ROOMY = 330;
export const isNarrow = (props: PickerProps, columns: number) => widthOf(props) / columns < ROOMY;
