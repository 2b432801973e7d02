import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';

export const getContainerHeight = () => 65;

export default (colors: Palette) => ({
  container: { height: getContainerHeight(), flexDirection: 'row', alignItems: 'center' },
  question_text: { flexShrink: 1, fontFamily: FontFamily.regular, fontSize: 15, color: colors.primaryText },
  action_text: { marginLeft: 8, fontFamily: FontFamily.special_bold, fontSize: 15, color: colors.secondaryAccent },
});
