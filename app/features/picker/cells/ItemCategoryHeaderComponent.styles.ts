/*
 * Look of a category heading, with its height as a function so that a caller can have it before
 * anything is drawn.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';

export const getContainerHeight = () => 64;

export default (colors: Palette) => ({
  container: { height: getContainerHeight(), justifyContent: 'flex-end', paddingBottom: 16 },
  title_text: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
});
