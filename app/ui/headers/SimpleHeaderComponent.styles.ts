/*
 * Styles for a plain section title at the bottom of a row that is at least 64 high and may grow.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';
import { theme } from '../base/theme';

export const getContainerHeight = () => 64;

export default (colors: Palette) => ({
  container: { minHeight: getContainerHeight(), flexDirection: 'column', justifyContent: 'flex-end' },
  title_text: {
    ...theme(colors).mb16,
    fontFamily: FontFamily.special_bold,
    fontSize: 16,
    color: colors.secondaryAccent,
  },
});
