/*
 * Builds the search field's styles from the palette, for two settings: a bar of fixed height on
 * its own, or a row shared with a close button.
 */
import type { Palette } from '@/foundation/palette';

export default (colors: Palette) => ({
  /** One ground with the categories below it. */
  embedded: { height: 74, paddingTop: 16, paddingBottom: 8, backgroundColor: colors.secondaryContent },
  filled: { height: 66, paddingTop: 8, paddingHorizontal: 16 },
  header: { flexDirection: 'row', alignItems: 'center', paddingBottom: 8, backgroundColor: colors.secondaryContent },
  header_field: { flex: 1, width: 'auto', paddingRight: 4 },
  close: { marginRight: 12 },
});
