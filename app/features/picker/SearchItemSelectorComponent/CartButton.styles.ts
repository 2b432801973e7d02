/*
 * Styles a bar with a count at its start, a label that takes the free width, and room for an icon
 * at its end.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';

/**
 * The shared tablet style is spread first, so the keys after it win. The count is a circle of 34
 * while its text is narrow, and widens into a pill for longer numbers.
 */
export default (colors: Palette) => ({
  container: {
    ...theme(colors).tablet_self_center,
    height: 56,
    marginHorizontal: 24,
    marginVertical: 12,
    paddingHorizontal: 12,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: colors.primaryAccent,
    borderRadius: 8,
  },
  count: {
    minWidth: 34,
    height: 34,
    paddingHorizontal: 8,
    borderRadius: 17,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.textOnDark,
  },
  count_text: { fontFamily: FontFamily.black, fontSize: 18, color: colors.primaryAccent },
  label_text: { flex: 1, marginHorizontal: 12, fontFamily: FontFamily.bold, fontSize: 18, color: colors.textOnDark },
});
