/*
 * Turns a palette into the styles of one sale entry, a row with its texts and its remove control.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';

/**
 * Heights are minimums for the row, so it can grow with several lines of text.
 */
export default (colors: Palette) => ({
  container: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    paddingRight: 10,
    borderBottomWidth: 1,
    borderBottomColor: colors.borderContent,
  },
  content: { flex: 1, minHeight: 48, flexDirection: 'row', alignItems: 'center', paddingVertical: 6, paddingLeft: 34 },
  texts: { flex: 1, marginLeft: 22, marginRight: 16 },
  title_text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
  remove: { width: 44, height: 48, alignItems: 'center', justifyContent: 'center' },
});
