/*
 * Styles for the sheet that takes cash offline: a note with an icon, the due in large figures, and
 * space around them.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';

/**
 * The due is stretched against the centring of its container, so the large text has the full width
 * to fit into.
 */
export default (colors: Palette) => ({
  container: { flex: 1, gap: 16, paddingHorizontal: 24, paddingBottom: 12 },
  note: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  note_text: { flex: 1, fontFamily: FontFamily.regular, fontSize: 15, lineHeight: 20, color: colors.primaryText },
  due: { alignItems: 'center' },
  due_title: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.secondaryText },
  due_text: {
    alignSelf: 'stretch',
    fontFamily: FontFamily.special_bold,
    fontSize: 52,
    lineHeight: 62,
    textAlign: 'center',
    color: colors.primaryText,
  },
});
