import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';

export const getContainerHeight = () => 35;

export default (colors: Palette) => ({
  container: { height: getContainerHeight(), flexDirection: 'row', alignItems: 'center' },
  title_text: {
    fontFamily: FontFamily.regular,
    fontSize: 15,
    color: colors.primaryText,
    textDecorationLine: 'underline',
  },
});
