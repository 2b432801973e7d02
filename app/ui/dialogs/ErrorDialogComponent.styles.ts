/*
 * Builds the styles of the error sheet's content from a palette: a heading, a reason and a row of
 * buttons. With `flex: 1` two buttons share the row equally, and one alone fills it.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';

export default (colors: Palette) => ({
  container: { flex: 1, justifyContent: 'center', paddingHorizontal: 24, paddingBottom: 24 },
  title_text: { fontFamily: FontFamily.special_medium, fontSize: 20, color: colors.primaryText },
  subtitle_text: {
    marginTop: 8,
    fontFamily: FontFamily.regular,
    fontSize: 16,
    lineHeight: 22,
    color: colors.secondaryText,
  },
  buttons: { flexDirection: 'row', justifyContent: 'center', gap: 16, marginTop: 24 },
  button: { flex: 1 },
  negative_surface: { backgroundColor: colors.auxContent },
  button_text: { fontSize: 16 },
  negative_text: { color: colors.textOnDark },
});
