import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';
import { theme } from '../base/theme';

export const getContainerHeight = () => 50;

export default (colors: Palette) => ({
  container: {
    ...theme(colors).tablet_wide_max,
    height: getContainerHeight(),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
  },
  button_container: {
    flex: 1,
    height: getContainerHeight(),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 8,
    backgroundColor: colors.primaryAccent,
    borderRadius: 4,
  },
  inverse_container: { backgroundColor: colors.secondaryContent, borderWidth: 1, borderColor: colors.placeholderText },
  disabled_container: { backgroundColor: colors.primaryContent, borderColor: colors.borderContent },
  disabled_title: { color: colors.secondaryText },
  button_title: { fontSize: 18, fontFamily: FontFamily.black, color: colors.textOnDark, textAlign: 'center' },
  inverse_title: { color: colors.secondaryAccent },
  loading_overlay: {
    ...theme(colors).absolute_fill,
    backgroundColor: colors.overlayDark,
    opacity: 0.5,
    borderRadius: 4,
  },
  loading_indicator_container: {
    ...theme(colors).absolute_fill,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
