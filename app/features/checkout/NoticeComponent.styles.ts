/*
 * Builds the look of a payment notice from the palette: a centred body that takes the free height,
 * with full-width buttons below it.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';

/**
 * The shared tablet layout is spread first, so the values written after it win where both set the
 * same one. Digits of equal width keep the figure steady when it changes.
 */
export default (colors: Palette) => ({
  container: { ...theme(colors).tablet_center, flex: 1, gap: 10, paddingHorizontal: 20, paddingBottom: 16 },
  body: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 8 },
  figure_text: {
    maxWidth: '100%',
    fontFamily: FontFamily.black,
    fontSize: 44,
    color: colors.primaryText,
    fontVariant: ['tabular-nums'],
  },
  mark: { height: 80, alignItems: 'center', justifyContent: 'center' },
  title_text: { fontFamily: FontFamily.special_bold, fontSize: 24, color: colors.primaryText, textAlign: 'center' },
  detail_text: {
    maxWidth: 440,
    fontFamily: FontFamily.regular,
    fontSize: 17,
    lineHeight: 24,
    color: colors.secondaryText,
    textAlign: 'center',
  },
  button: { alignSelf: 'center', width: '100%' },
  button_surface: { borderRadius: 8 },
});
