import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';

/** The large keypad, for PINs. */
const pinStyles = (colors: Palette) => ({
  container: {
    width: '100%',
    maxWidth: 400,
    alignSelf: 'center',
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    paddingHorizontal: 12,
    paddingBottom: 8,
  },
  key: { width: '31%', height: 72, marginBottom: 8, alignItems: 'center', justifyContent: 'center' },
  digit: {
    width: '100%',
    height: 62,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
    backgroundColor: colors.primaryContent,
  },
  digit_text: { fontFamily: FontFamily.special_medium, fontSize: 28, color: colors.primaryText },
});

/** The smaller one, for numbers. */
const numericStyles = (colors: Palette) => ({
  container: {
    width: '100%',
    maxWidth: 400,
    height: 240,
    alignSelf: 'center',
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
  },
  /** Three to a line on the narrowest phone too. */
  key: { width: '33%', maxWidth: 125, height: 60, alignItems: 'center', justifyContent: 'center' },
  digit: {
    width: 90,
    maxWidth: '92%',
    height: 50,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    backgroundColor: colors.primaryContent,
  },
  digit_text: { fontFamily: FontFamily.special_medium, fontSize: 21, color: colors.primaryText },
});

export default (colors: Palette) => ({
  pin: pinStyles(colors),
  numeric: numericStyles(colors),
  dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: colors.primaryText },
  hidden: { width: 0, height: 0, overflow: 'hidden' },
});
