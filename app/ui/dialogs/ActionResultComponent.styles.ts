/*
 * Lays out the sheet that reports a result, with a check mark in a circle. Beside a figure the
 * circle and its check shrink together, to leave the room to the figure.
 */
import { underWhite } from '@/foundation/format/colors';
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';

const CIRCLE = 200;
const CIRCLE_BESIDE_FIGURE = 88;
/**
 * Goes with the two circle sizes: a check of 150 stands in the circle of 200, one of 64 in that of
 * 88. Change them together.
 */
export const getCheckSize = (hasFigure: boolean) => (hasFigure ? 64 : 150);

/**
 * Half the size as radius makes it round. The small circle overrides all three values, 88 with a
 * radius of 44, and keeps the colour and centring of the large one.
 */
const circle = (size: number) => ({ width: size, height: size, borderRadius: size / 2 });

export default (colors: Palette) => ({
  container: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16, paddingHorizontal: 24 },
  close: {
    position: 'absolute',
    left: 8,
    top: -28,
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
  },
  text: { fontFamily: FontFamily.special_bold, fontSize: 20, textAlign: 'center', color: colors.primaryText },
  note: { fontFamily: FontFamily.regular, fontSize: 16, textAlign: 'center', color: colors.primaryText },
  figure_text: {
    alignSelf: 'stretch',
    marginTop: -12,
    fontFamily: FontFamily.special_bold,
    fontSize: 72,
    lineHeight: 84,
    textAlign: 'center',
    color: colors.primaryText,
  },
  circle: {
    ...circle(CIRCLE),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: underWhite(colors.positive, 'marks'),
  },
  circle_beside_figure: circle(CIRCLE_BESIDE_FIGURE),
  buttons: { alignSelf: 'center', width: '100%', maxWidth: 480, flexDirection: 'row', gap: 12 },
  button: { flex: 1 },
  button_surface: { borderRadius: 8 },
});
