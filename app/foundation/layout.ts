import { Dimensions, Platform } from 'react-native';

/** A row tells its height before it is drawn. */
type Row = { getSize?: () => number } | null | undefined;
const sizeOf = (row: Row) => row?.getSize?.() ?? 0;

/** Places a row without measuring it. */
export const getItemLayout = (rows: ArrayLike<Row> | null | undefined, index: number) => {
  if (!rows) return { length: 0, offset: 0, index };
  let offset = 0;
  for (let before = 0; before < Math.min(index, rows.length); before++) offset += sizeOf(rows[before]);
  return { length: sizeOf(rows[index]), offset, index };
};

/** Tablets held sideways and desktops have room for one more column. */
export const isExtraExtended = () => Dimensions.get('window').width >= 1200;

/** The browser moves its content by itself. */
export const getKeyboardAvoidingViewBehavior = () => (Platform.OS === 'web' ? undefined : 'padding');
export const getKeyboardAvoidingViewVerticalOffset = () => 0;
