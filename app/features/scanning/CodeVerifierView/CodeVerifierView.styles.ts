/*
 * Builds the look of the code reader from a palette: a floating header, a frame to aim with, a
 * card at the foot and a scrolling page for typing. Header and foot are placed absolutely over the
 * camera picture, so the page has to leave room for the header by itself. The safe area is read
 * when the function is called, not when the module loads.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import { safeArea } from '@/ui/sheets/safeArea';

/**
 * Used for the header and again for the top padding of the page, so that both move together. The
 * header spans 10 to 60 below the safe area, and the page starts at 10 + 50 + 30 = 90, which
 * leaves a gap of 30.
 */
const HEADER_HEIGHT = 50;
const HEADER_TOP = 10;

export default (colors: Palette) => {
  // Shared by the header and the card at the foot, which lie over the camera picture and need a
  // ground of their own to stay readable.
  const floating = {
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 8,
  };
  return {
    container: { flex: 1, backgroundColor: colors.primaryBackground },
    header: {
      ...floating,
      position: 'absolute',
      top: safeArea().top + HEADER_TOP,
      left: 8,
      right: 8,
      height: HEADER_HEIGHT,
      flexDirection: 'row',
      alignItems: 'center',
    },
    back: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
    title_text: {
      flex: 1,
      marginRight: 44,
      textAlign: 'center',
      fontFamily: FontFamily.special_bold,
      fontSize: 18,
      color: colors.primaryText,
    },
    aim: { ...theme(colors).absolute_fill, alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
    /** Everything around it is darkened, so that the eye holds the code there. */
    aim_frame: {
      width: 240,
      height: 240,
      borderWidth: 3,
      borderColor: colors.textOnDark,
      borderRadius: 16,
      boxShadow: `0 0 0 2000px ${colors.overlayDark}80`,
    },
    foot: { position: 'absolute', left: 24, right: 24, bottom: safeArea().bottom + 24 },
    card: { ...floating, ...theme(colors).tablet_self_center, padding: 16, gap: 12 },
    message_text: { fontFamily: FontFamily.regular, fontSize: 16, textAlign: 'center', color: colors.primaryText },
    page: {
      ...theme(colors).tablet_center,
      flexGrow: 1,
      paddingTop: safeArea().top + HEADER_TOP + HEADER_HEIGHT + 30,
      paddingHorizontal: 24,
      paddingBottom: 24,
      gap: 16,
    },
    illustration: { alignSelf: 'center', alignItems: 'center', justifyContent: 'center', width: 200, height: 160 },
  };
};
