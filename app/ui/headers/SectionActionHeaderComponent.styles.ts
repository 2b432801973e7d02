/*
 * Sizes and colours for a section title with a round icon button or a link at its end.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';

export const getContainerHeight = () => 64;

/**
 * Title and action are both 34 high and sit 8 above the bottom, so they take 22 to 56 of the 64
 * and stay level. The radius of 17 makes the icon button a circle.
 */
export default (colors: Palette) => ({
  container: { height: getContainerHeight(), flexDirection: 'row', alignItems: 'flex-end', paddingBottom: 8 },
  title_container: { flex: 1, height: 34, justifyContent: 'center', marginRight: 16 },
  title_text: { fontFamily: FontFamily.special_bold, fontSize: 16, color: colors.secondaryAccent },
  icon_button: {
    width: 34,
    height: 34,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryAccent,
    borderRadius: 17,
  },
  link_button: { height: 34, justifyContent: 'center' },
  link_text: { fontFamily: FontFamily.medium, fontSize: 15, color: colors.secondaryAccent },
});
