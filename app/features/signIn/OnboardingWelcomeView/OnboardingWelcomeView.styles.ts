/*
 * Styles for the welcome screen and for its slide pager, which both take them from here. The
 * column stacks logo, pager, dots and actions; the pager has flex 1 and so gets the height the
 * others leave, which the pager component then measures to size its slides.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';

/**
 * Given to both the button's outer box and its surface, so the two stay equally high.
 */
const BUTTON_HEIGHT = 52;

/**
 * Built from the palette, so every colour follows the current appearance. Some entries are only
 * laid over another: dot_current widens dot from 8 to 22 and recolours it but keeps its height and
 * radius, and second_action adds a margin to action. In column the theme's values are spread
 * first, so the ones written after them win. The actions are at most 448 wide, which leaves 400
 * for the buttons after 24 of padding on either side.
 */
export default (colors: Palette) => ({
  container: { flex: 1, justifyContent: 'center', backgroundColor: colors.primaryBackground },
  /** On a tablet its parts would lie too far from each other. */
  column: { ...theme(colors).tablet_center, flex: 1, maxHeight: 760, paddingTop: 32, paddingBottom: 16 },
  logo: { alignSelf: 'center', width: 88, height: 88 },
  pager: { flex: 1 },
  slide: { alignItems: 'center', justifyContent: 'center', paddingHorizontal: 32 },
  plate: {
    width: 84,
    height: 84,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: 28,
    backgroundColor: colors.primaryContent,
    borderRadius: 22,
  },
  title_text: { fontFamily: FontFamily.special_bold, fontSize: 28, color: colors.primaryText, textAlign: 'center' },
  subtitle_text: {
    maxWidth: 360,
    marginTop: 12,
    fontFamily: FontFamily.regular,
    fontSize: 17,
    lineHeight: 25,
    color: colors.secondaryText,
    textAlign: 'center',
  },
  dots: { flexDirection: 'row', justifyContent: 'center', marginBottom: 16 },
  /** The dot is small, the place to press is not. */
  dot_area: { height: 32, paddingHorizontal: 8, justifyContent: 'center' },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: colors.borderPrimary },
  dot_current: { width: 22, backgroundColor: colors.primaryAccent },
  actions: { alignSelf: 'center', width: '100%', maxWidth: 448, paddingHorizontal: 24 },
  action: { height: BUTTON_HEIGHT },
  action_surface: { height: BUTTON_HEIGHT },
  second_action: { marginTop: 12 },
  second_action_surface: {
    backgroundColor: colors.transparent,
    borderWidth: 1,
    borderColor: colors.borderPrimary,
  },
  second_action_text: { color: colors.primaryText },
  login: { minHeight: 44, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', marginTop: 12 },
  login_question_text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.secondaryText },
  login_text: { marginLeft: 6, fontFamily: FontFamily.bold, fontSize: 16, color: colors.secondaryAccent },
});
