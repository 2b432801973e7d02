import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';
import { LitePalette, liteCaption } from '../base/LitePalette';

export const getContainerHeight = () => 50;
export const getLiteContainerHeight = () => 52;

export default (colors: Palette) => ({
  container: { height: getContainerHeight(), flexDirection: 'row', alignItems: 'center' },
  icon: { marginRight: 4 },
  text_container: { flexShrink: 1, paddingHorizontal: 8 },
  title_text: { marginTop: 4, fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
  date_text: {
    fontFamily: FontFamily.regular,
    fontSize: 16,
    color: colors.primaryText,
    textDecorationLine: 'underline',
  },
});

export const liteStyles = {
  container: {
    height: getLiteContainerHeight(),
    marginHorizontal: 4,
    paddingHorizontal: 12,
    justifyContent: 'center',
    backgroundColor: LitePalette.field,
    borderWidth: 1,
    borderColor: LitePalette.fieldBorder,
    borderRadius: LitePalette.radiusField,
  },
  title_text: { ...liteCaption, marginTop: 0, fontSize: 11, letterSpacing: 0.4 },
  date_text: {
    fontFamily: LitePalette.fontMedium,
    fontSize: 15,
    color: LitePalette.fieldValue,
    textDecorationLine: 'none',
  },
} as const;
