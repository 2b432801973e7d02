import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';
import { warningColor } from '../base/theme';

export const getContainerHeight = () => 56;

export default (colors: Palette) => ({
  container: {
    height: getContainerHeight(),
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    paddingHorizontal: 24,
  },
  selected_container: { backgroundColor: colors.optionSelectedBackground },
  title_text: { flex: 1, fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  selected_text: { fontFamily: FontFamily.medium },
  destructive_text: { color: warningColor(colors) },
});
