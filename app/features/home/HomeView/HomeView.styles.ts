import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';

export default (colors: Palette) => ({
  scroll_content: { flexGrow: 1, justifyContent: 'center', paddingHorizontal: 24, paddingVertical: 24 },
  container: { alignSelf: 'center', width: '100%', maxWidth: 440 },
  greeting_text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.secondaryText },
  name_text: { marginTop: 4, fontFamily: FontFamily.special_bold, fontSize: 30, color: colors.primaryText },
  card: {
    ...theme(colors).elevation2,
    marginTop: 24,
    padding: 16,
    backgroundColor: colors.secondaryContent,
    borderRadius: 12,
  },
  business: { flexDirection: 'row', alignItems: 'center' },
  business_texts: { flex: 1, marginHorizontal: 14 },
  business_text: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  role_text: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  sale: { marginTop: 16 },
  alone_text: { fontFamily: FontFamily.regular, fontSize: 16, lineHeight: 23, color: colors.secondaryText },
  settings: { marginTop: 24 },
  /** The switch keeps a margin of its own, which the column has already. */
  look: { marginHorizontal: -24, marginBottom: 8 },
  logout: { alignSelf: 'center', height: 44, marginTop: 8 },
  logout_text: { color: colors.secondaryAccent, textDecorationLine: 'none' },
});
