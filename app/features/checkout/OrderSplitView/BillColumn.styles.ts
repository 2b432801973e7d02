/*
 * Builds the look of one bill's column from the palette: the ways to split, the head with title
 * and total, and the rows beneath.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';

/**
 * row leaves little room on the right because icon buttons follow it. row_saved has no buttons and
 * widens that padding from 8 to 24, so it must come after row in a style list to win.
 */
export default (colors: Palette) => ({
  container: { height: '100%' },
  ways: { gap: 12, paddingTop: 16, paddingHorizontal: 24 },
  buttons: { flexDirection: 'row', gap: 12 },
  hint_text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  head: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 4, paddingLeft: 24, paddingRight: 12 },
  title_text: { flex: 1, fontFamily: FontFamily.special_bold, fontSize: 16, color: colors.secondaryAccent },
  total_text: { paddingRight: 12, fontFamily: FontFamily.bold, fontSize: 18, color: colors.primaryText },
  row: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 12, paddingLeft: 24, paddingRight: 8 },
  row_saved: { paddingRight: 24 },
  name_text: { flex: 1, fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  amount_text: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.primaryText },
});
