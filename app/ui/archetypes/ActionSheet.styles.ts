/*
 * Styles the action sheet's title and its list, which takes the space left.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';

/**
 * ActionSheet adds this to its height, so the drawn title and the reckoned one agree.
 */
export const TITLE_HEIGHT = 48;

export default (colors: Palette) => ({
  title_text: {
    height: TITLE_HEIGHT,
    lineHeight: TITLE_HEIGHT - 8,
    paddingHorizontal: 24,
    fontFamily: FontFamily.special_bold,
    fontSize: 18,
    color: colors.primaryText,
  },
  list: { flex: 1 },
});
