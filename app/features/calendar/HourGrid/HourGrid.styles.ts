/*
 * Holds the measures of the hour grid and the styles made from a palette. The measures are
 * exported apart from the styles because the grid also reckons with them: GUTTER for the width of
 * its columns, HEADER, TOP and BOTTOM for how far it can be scrolled.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';
import { letterScale } from '@/ui/base/letters';

/** Room for the hours, beside the columns. */
export const GUTTER = 64 * letterScale();
export const HEADER = 44;
/** Above midnight, so that its label is not cut off. */
export const TOP = 16;
export const BOTTOM = 24;

export default (colors: Palette) => ({
  header: {
    height: HEADER,
    flexDirection: 'row',
    backgroundColor: colors.secondaryContent,
    borderBottomWidth: 1,
    borderBottomColor: colors.borderContent,
  },
  corner: { width: GUTTER },
  body: { flexDirection: 'row', paddingTop: TOP, paddingBottom: BOTTOM, backgroundColor: colors.secondaryContent },
  held: {
    position: 'absolute',
    paddingHorizontal: 8,
    backgroundColor: colors.primaryAccent,
    borderRadius: 4,
    opacity: 0.9,
    pointerEvents: 'none',
  },
  held_text: { fontFamily: FontFamily.bold, fontSize: 15, lineHeight: 22, color: colors.textOnDark },
});
