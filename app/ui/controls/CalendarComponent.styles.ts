/*
 * Styles of the calendar sheet, built from a palette. The fixed heights are constants because two
 * places need them: the styles give them to the title, the area and the controls, and the sum
 * tells the sheet how tall to open.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';
import { theme } from '../base/theme';

const TITLE_HEIGHT = 36;
const AREA_HEIGHT = 390;
const CONTROLS_HEIGHT = 44;
/**
 * 36 + 390 + 44 = 470, without the margins that the sheet adds itself.
 */
export const getContainerHeight = () => TITLE_HEIGHT + AREA_HEIGHT + CONTROLS_HEIGHT;

export default (colors: Palette) => ({
  container: { ...theme(colors).tablet_center, paddingHorizontal: 16 },
  title_text: {
    height: TITLE_HEIGHT,
    fontFamily: FontFamily.regular,
    fontSize: 17,
    color: colors.secondaryText,
    textAlign: 'center',
  },
  area: { width: '100%', height: AREA_HEIGHT },
  heading: { height: 52, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  heading_button: { height: 44, flexShrink: 1, justifyContent: 'center', paddingHorizontal: 12 },
  heading_text: {
    fontFamily: FontFamily.special_bold,
    fontSize: 20,
    color: colors.primaryText,
    textDecorationLine: 'underline',
  },
  heading_plain_text: { textDecorationLine: 'none' },
  controls: { height: CONTROLS_HEIGHT, alignItems: 'center', justifyContent: 'center' },
});
