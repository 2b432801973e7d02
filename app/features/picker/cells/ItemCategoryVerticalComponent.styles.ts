/*
 * Look of the category column, 200 wide with rows of one fixed height. The component multiplies
 * that height to find where a row lies, so a row must not grow with its text.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';

export const getItemHeight = () => 60;

export default (colors: Palette) => ({
  container: { width: 200, borderRightWidth: 1, borderRightColor: colors.borderSecondary },
  list_content: { paddingBottom: 100 },
  row: {
    height: getItemHeight(),
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 16,
    borderLeftWidth: 6,
    borderLeftColor: colors.transparent,
  },
  row_selected: { backgroundColor: colors.optionSelectedBackground },
  title_text: { flex: 1, fontFamily: FontFamily.medium, fontSize: 16, color: colors.primaryText },
  title_selected_text: { fontFamily: FontFamily.bold, color: colors.secondaryAccent },
});
