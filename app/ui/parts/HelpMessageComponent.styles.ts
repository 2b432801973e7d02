import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';

export const getContainerHeight = () => 110;

export default (colors: Palette) => ({
  container: {
    height: getContainerHeight(),
    alignSelf: 'stretch',
    flexDirection: 'column',
    justifyContent: 'center',
    padding: 16,
    backgroundColor: colors.primaryBackground,
    borderWidth: 1,
    borderColor: colors.primaryContent,
    borderRadius: 4,
  },
  title_container: { flexDirection: 'row', alignItems: 'center', marginBottom: 8 },
  title_text: {
    flexShrink: 1,
    marginLeft: 8,
    fontFamily: FontFamily.regular,
    fontSize: 16,
    color: colors.primaryText,
  },
  subtitle_text: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
});
