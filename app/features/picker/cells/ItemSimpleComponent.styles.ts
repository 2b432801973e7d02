/*
 * Look of an item card with an image, texts and a round button, in a normal and a small size. The
 * small entries override heights and widths alone, so they have to be applied after the normal
 * ones, and container, card and image have to switch together.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';
import { goodColor } from '@/ui/base/theme';

/**
 * Exceeds the card of 128 by 20, which centering splits into 10 above and 10 below. The small size
 * keeps the same distance with 124 and 104.
 */
export const getContainerHeight = () => 148;
/** For an item without a description and allergens. */
export const getSmallContainerHeight = () => 124;

const centered = { alignItems: 'center', justifyContent: 'center' };

/**
 * Padding and borders leave 128 - 24 - 2 = 102 inside the card for the image of 90, and 78 for the
 * one of 70 in the small card.
 */
export default (colors: Palette) => ({
  container: { height: getContainerHeight(), justifyContent: 'center' },
  container_small: { height: getSmallContainerHeight() },
  card: {
    height: 128,
    flexDirection: 'row',
    padding: 12,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderPrimary,
    borderRadius: 8,
  },
  card_small: { height: 104 },
  image: { width: 90, height: 90, borderWidth: 1, borderColor: colors.borderPrimary, borderRadius: 4 },
  image_small: { width: 70, height: 70 },
  content: { flex: 1, marginLeft: 12 },
  title_text: { fontFamily: FontFamily.special_bold, fontSize: 18, color: colors.primaryText },
  subtitle_text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  amount_text: { marginTop: 'auto', fontFamily: FontFamily.bold, fontSize: 22, color: goodColor(colors) },
  allergens: { height: 22, flexDirection: 'row', overflow: 'hidden' },
  button: { width: 44, height: 44, marginTop: -6, marginRight: -6, ...centered },
  circle: { width: 32, height: 32, borderRadius: 16, backgroundColor: colors.primaryContent, ...centered },
});
