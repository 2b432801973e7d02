/*
 * Styles the quick discount panel: the input takes two shares of its row and each button one, and
 * buttons take their height from the text field's getContainerHeight, so that the two line up.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import { getContainerHeight } from '@/ui/controls/TextInputComponent.styles';

export default (colors: Palette) => ({
  container: { ...theme(colors).tablet_center, gap: 10, paddingHorizontal: 24, paddingBottom: 12 },
  row: { flexDirection: 'row', gap: 8 },
  input: { flex: 2 },
  button: {
    flex: 1,
    height: getContainerHeight(),
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 4,
    backgroundColor: colors.primaryContent,
    borderRadius: 8,
  },
  button_text: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
});
