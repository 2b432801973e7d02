import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';
import { LitePalette } from '../base/LitePalette';

export const getContainerHeight = () => 130;
export const getLiteContainerHeight = () => 96;

export default (colors: Palette) => ({
  container: {
    height: getContainerHeight(),
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 8,
    borderWidth: 1,
    borderColor: colors.borderPrimary,
    borderRadius: 8,
  },
  icon_container: { width: 28, height: 28, marginHorizontal: 12, alignItems: 'center', justifyContent: 'center' },
  text_container: { flex: 1, marginHorizontal: 8 },
  title_text: { fontFamily: FontFamily.bold, fontSize: 19, color: colors.primaryText },
  subtitle_text: { marginTop: 4, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
});

export const liteStyles = {
  container: {
    height: 76,
    marginTop: 12,
    marginBottom: 8,
    backgroundColor: LitePalette.card,
    borderWidth: 1,
    borderColor: LitePalette.cardBorder,
    borderRadius: LitePalette.radiusCard,
    boxShadow: 'none',
  },
  icon_container: {
    width: 40,
    height: 40,
    marginHorizontal: 6,
    backgroundColor: LitePalette.iconTile,
    borderRadius: 10,
  },
  title_text: { fontFamily: LitePalette.fontBold, fontSize: 16, color: LitePalette.ink },
  subtitle_text: { marginTop: 2, fontFamily: LitePalette.fontRegular, fontSize: 13, color: LitePalette.muted },
};
