/*
 * Styles for the cash tiles. The look of a pressable tile is exported on its own, so that other
 * ways to pay can share it.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';

/** Whatever can be pressed to pay. */
export const payTile = (colors: Palette) => ({
  flexGrow: 1,
  flexShrink: 0,
  alignItems: 'center',
  justifyContent: 'center',
  paddingHorizontal: 8,
  borderWidth: 1,
  borderColor: colors.borderPrimary,
  borderRadius: 12,
  backgroundColor: colors.secondaryContent,
});

/**
 * Three tiles take 90% of the width, which leaves a tenth for the two gaps of 10; a fourth does
 * not fit and wraps. As tiles may grow, a last row with fewer of them still fills the width.
 */
export default (colors: Palette) => ({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  title_text: { width: '100%', fontFamily: FontFamily.medium, fontSize: 16, color: colors.secondaryText },
  /** Three beside each other. */
  tile: { ...payTile(colors), flexBasis: '30%', height: 68 },
  tile_exact: { borderWidth: 0, ...theme(colors).background_positive },
  amount_text: { fontFamily: FontFamily.special_bold, fontSize: 22, color: colors.primaryText },
  small_text: { fontFamily: FontFamily.medium, fontSize: 14, color: colors.secondaryText },
  on_colour_text: { color: colors.textOnDark },
});
