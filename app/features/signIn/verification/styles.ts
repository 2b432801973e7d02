import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';

/** The steps that ask for an address or a number. */
export const stepStyles = (colors: Palette) => ({
  container: { flex: 1, backgroundColor: colors.secondaryContent },
  content: { ...theme(colors).tablet_center, paddingHorizontal: 24, paddingVertical: 24 },
  title_text: { fontFamily: FontFamily.special_bold, fontSize: 24, color: colors.primaryText },
  subtitle_text: {
    marginTop: 8,
    marginBottom: 28,
    fontFamily: FontFamily.regular,
    fontSize: 16,
    lineHeight: 23,
    color: colors.secondaryText,
  },
  consent: { marginTop: 16, marginLeft: -8 },
});
