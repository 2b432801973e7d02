/*
 * Styles of the notice that slides in at the top: a strip over the full width with the coloured
 * card centred in it.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';

/**
 * NotificationComponent moves its card by -150 to hide it. A greater height here needs a longer
 * way there, or the card's lower edge would stay in view.
 */
export const getContainerHeight = () => 120;

export default (colors: Palette) => ({
  container: {
    position: 'absolute',
    top: 0,
    right: 0,
    left: 0,
    height: getContainerHeight(),
    justifyContent: 'center',
    paddingHorizontal: 16,
  },
  card: {
    ...theme(colors).tablet_center,
    ...theme(colors).elevation5,
    height: 75,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 16,
    backgroundColor: colors.primaryAccent,
    borderRadius: 12,
  },
  texts: { flex: 1, marginLeft: 12 },
  title_text: { fontFamily: FontFamily.bold, fontSize: 16, color: colors.textOnDark },
  message_text: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 15, color: colors.textOnDark, opacity: 0.7 },
});
