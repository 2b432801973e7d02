import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';

export const getContainerHeight = () => 30;

export default (colors: Palette) => ({
  container: {
    height: getContainerHeight(),
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: colors.primaryContent,
    borderRadius: 4,
  },
  icon: { marginLeft: 4, color: colors.primaryAccent },
  title_text: {
    marginLeft: 4,
    marginRight: 16,
    fontFamily: FontFamily.regular,
    fontSize: 15,
    color: colors.primaryText,
  },
});
