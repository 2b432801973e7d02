import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';

export const PADDING = 10;
export const NAME_HEIGHT = 28;
export const DETAIL_HEIGHT = 20;
export const BOOKING_HEIGHT = 44;

export default (colors: Palette) => ({
  container: {
    height: '100%',
    borderBottomWidth: 1,
    borderBottomColor: colors.borderContent,
  },
  line: { flex: 1, flexDirection: 'row' },
  booking: { height: BOOKING_HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 16, paddingLeft: 20 },
  booking_text: { flex: 1, fontFamily: FontFamily.medium, fontSize: 15, color: colors.secondaryAccent },
  /** The list would cut off the frame of the keyboard's focus if it stood outside. */
  content: { flex: 1, flexDirection: 'row', paddingVertical: PADDING, paddingLeft: 16, outlineOffset: -2 },
  quantity: {
    minWidth: 28,
    height: NAME_HEIGHT,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 4,
    backgroundColor: colors.primaryContent,
    borderRadius: 6,
  },
  quantity_text: { fontFamily: FontFamily.bold, fontSize: 16, color: colors.primaryText },
  texts: { flex: 1, marginLeft: 12 },
  head: { height: NAME_HEIGHT, flexDirection: 'row', alignItems: 'center' },
  name_text: { flex: 1, fontFamily: FontFamily.medium, fontSize: 16, color: colors.primaryText },
  amount_text: { marginLeft: 8, fontFamily: FontFamily.medium, fontSize: 16, color: colors.primaryText },
  detail_text: {
    height: DETAIL_HEIGHT,
    fontFamily: FontFamily.regular,
    fontSize: 14,
    lineHeight: DETAIL_HEIGHT,
    color: colors.secondaryText,
  },
  remove: { width: 44, height: 2 * PADDING + NAME_HEIGHT, alignItems: 'center', justifyContent: 'center' },
});
