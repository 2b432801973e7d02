/*
 * Builds the style table of the splash screen for whatever palette it is given. The container
 * centres the logo, while the failure block, the loading spinner and the environment name are
 * placed on their own and do not push it.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';

/**
 * The failure block starts 90 / 2 + 32 = 77 below the middle.
 */
const LOGO = 90;

export default (colors: Palette) => ({
  container: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: colors.specialContent },
  image_logo_tandrel: { width: LOGO, height: LOGO },
  /** Hangs below the logo, which stays where it is. */
  failure: {
    ...theme(colors).absolute_fill,
    top: '50%',
    alignItems: 'center',
    marginTop: LOGO / 2 + 32,
    paddingHorizontal: 32,
  },
  failure_title_text: {
    fontFamily: FontFamily.special_bold,
    fontSize: 20,
    color: colors.primaryText,
    textAlign: 'center',
  },
  failure_text: {
    maxWidth: 360,
    marginTop: 8,
    marginBottom: 24,
    fontFamily: FontFamily.regular,
    fontSize: 16,
    lineHeight: 23,
    color: colors.secondaryText,
    textAlign: 'center',
  },
  failure_button: { width: 260 },
  failure_link: { marginTop: 12 },
  loading: { position: 'absolute', bottom: 100 },
  environment_text: {
    position: 'absolute',
    bottom: 48,
    fontFamily: FontFamily.special_bold,
    fontSize: 20,
    color: colors.secondaryText,
  },
});
