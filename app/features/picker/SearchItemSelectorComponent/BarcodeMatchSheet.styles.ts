/*
 * Turns a palette into the styles of the sheet, so that its colors follow the appearance.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';

/**
 * A row has a least height and no fixed one, so a second line of text can stretch it. Its border
 * is on top, which also parts the first row from the header.
 */
export default (colors: Palette) => ({
  header: { paddingHorizontal: 24, paddingBottom: 16 },
  title_text: { fontFamily: FontFamily.bold, fontSize: 22, color: colors.primaryText },
  text: { marginTop: 4, fontFamily: FontFamily.regular, fontSize: 16, color: colors.secondaryText },
  row: {
    minHeight: 68,
    justifyContent: 'center',
    paddingHorizontal: 24,
    paddingVertical: 10,
    borderTopWidth: 1,
    borderTopColor: colors.borderSecondary,
  },
  row_text: { fontFamily: FontFamily.medium, fontSize: 18, color: colors.primaryText },
  row_subtitle_text: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
});
