import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';
import { theme } from '../base/theme';

/** Above the tabs and whatever button floats over them: nobody presses a message in place of the next step. */
const ABOVE_BARS = 136;

export default (colors: Palette) => ({
  container: {
    ...theme(colors).absolute_fill,
    alignItems: 'center',
    justifyContent: 'flex-end',
    padding: 24,
    paddingBottom: ABOVE_BARS,
  },
  toast: {
    ...theme(colors).elevation5,
    flexDirection: 'row',
    alignItems: 'center',
    maxWidth: 440,
    minHeight: 48,
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderRadius: 8,
  },
  normal: { backgroundColor: colors.thirdAccent },
  positive: { backgroundColor: colors.positiveDark },
  negative: { backgroundColor: colors.destructive },
  text: { flexShrink: 1, fontFamily: FontFamily.medium, fontSize: 15, lineHeight: 20, color: colors.textOnDark },
});
