/*
 * Makes the styles of TipView from a palette. `column_alone` is laid over the others when a guest
 * is asked, and grows so that short content stands in the middle of the height.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';

export default (colors: Palette) => ({
  columns: { flex: 1, flexDirection: 'row' },
  column: { paddingVertical: 24, gap: 24 },
  column_alone: { flexGrow: 1, justifyContent: 'center' },
  button_large: { height: 72, borderRadius: 8 },
  amounts: { gap: 12, paddingHorizontal: 24 },
  thanked: { alignItems: 'center', gap: 12 },
  thanked_name: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  question_text: {
    paddingBottom: 4,
    fontFamily: FontFamily.special_bold,
    fontSize: 20,
    color: colors.primaryText,
    textAlign: 'center',
  },
});
