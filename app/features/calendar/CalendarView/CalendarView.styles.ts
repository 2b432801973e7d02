/*
 * Lays out the selectors in a row, where the period takes the free width.
 */
import type { Palette } from '@/foundation/palette';

export default (colors: Palette) => ({
  selectors: {
    flexDirection: 'row',
    backgroundColor: colors.secondaryContent,
    borderBottomWidth: 1,
    borderBottomColor: colors.borderContent,
  },
  period: { flex: 1 },
});
