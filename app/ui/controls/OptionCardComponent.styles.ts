import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';
import { NARROW_WIDTH, theme } from '../base/theme';

export const getContainerHeight = () => 100;
const MARGIN = 16;

export default (colors: Palette) => ({
  container: {
    ...theme(colors).tablet_wide_max,
    height: getContainerHeight(),
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: MARGIN,
    backgroundColor: colors.primaryContent,
    borderRadius: 8,
  },
  square: {
    width: theme(colors).tablet_dimension_width.width < NARROW_WIDTH ? 64 : getContainerHeight(),
    height: getContainerHeight(),
    marginLeft: -MARGIN,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.thirdContent,
    borderTopLeftRadius: 8,
    borderBottomLeftRadius: 8,
  },
  content: { flex: 1, flexDirection: 'row', alignItems: 'center' },
  text_container: { flex: 1, marginHorizontal: 16 },
  title_text: { fontFamily: FontFamily.bold, fontSize: 19, color: colors.primaryText },
  subtitle_text: { marginTop: 4, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  icon_container: { width: 28, height: 28, alignItems: 'center', justifyContent: 'center' },
});
