import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';

/** Narrower than other columns: two short fields look lost in a wide one. */
const FORM_WIDTH = 400;
/** Red that can be read on the ground of each palette. */
const wrong = (colors: Palette) => (colors.logoType === 'light' ? colors.crimson : colors.aux07);

/** Lines have their height also before their font has arrived, or the fields would move under a finger. */
export default (colors: Palette) => ({
  scroll_content: {
    flexGrow: 1,
    justifyContent: 'center',
    paddingHorizontal: 24,
    paddingVertical: 24,
    backgroundColor: colors.secondaryContent,
  },
  container: { alignSelf: 'center', width: '100%', maxWidth: FORM_WIDTH },
  logo: { alignSelf: 'center', marginBottom: 24 },
  title_text: {
    fontFamily: FontFamily.special_bold,
    fontSize: 24,
    lineHeight: 33,
    color: colors.primaryText,
    textAlign: 'center',
  },
  subtitle_text: {
    marginTop: 6,
    marginBottom: 32,
    fontFamily: FontFamily.regular,
    fontSize: 16,
    lineHeight: 19,
    color: colors.secondaryText,
    textAlign: 'center',
  },
  password: { marginTop: 20 },
  password_text: { paddingRight: 52 },
  eye: {
    position: 'absolute',
    top: 0,
    right: 0,
    width: 45,
    height: 45,
    alignItems: 'center',
    justifyContent: 'center',
  },
  strength: { marginTop: 10 },
  hint_text: { marginLeft: 4, fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
  /** Three lines high, as the longest reason. */
  notice: { minHeight: 63, justifyContent: 'center', marginTop: 8 },
  forgotten: { alignSelf: 'center', height: 44, marginTop: 12 },
  forgotten_text: { textDecorationLine: 'none', color: colors.secondaryAccent },
  problem_color: { color: wrong(colors) },
  problem_text: {
    flex: 1,
    marginLeft: 10,
    fontFamily: FontFamily.regular,
    fontSize: 15,
    lineHeight: 21,
    color: colors.primaryText,
  },
  action: { marginTop: 8 },
  or: { flexDirection: 'row', alignItems: 'center', marginVertical: 20 },
  or_line: { flex: 1, height: 1, backgroundColor: colors.borderSecondary },
  or_text: { marginHorizontal: 12, fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
  social: { marginBottom: 12 },
  terms_text: {
    marginTop: 16,
    fontFamily: FontFamily.regular,
    fontSize: 14,
    lineHeight: 20,
    color: colors.secondaryText,
    textAlign: 'center',
  },
  other: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', minHeight: 44 },
  other_text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  other_link: { marginLeft: 6 },
  other_link_text: { fontFamily: FontFamily.bold, color: colors.secondaryAccent, textDecorationLine: 'none' },
});
