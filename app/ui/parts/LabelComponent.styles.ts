import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';
import { theme } from '../base/theme';

export const getContainerHeight = () => 50;

export default (colors: Palette) => ({
  container: { justifyContent: 'center' },
  fixed_container: { height: getContainerHeight() },
  label_text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  line: { ...theme(colors).line, ...theme(colors).mt12 },
});
