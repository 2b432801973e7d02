import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';
import { LitePalette } from '../base/LitePalette';

const WIDTH = 115;

export default (colors: Palette) => ({
  country: {
    width: WIDTH,
    height: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.primaryContent,
    borderTopLeftRadius: 8,
    borderBottomLeftRadius: 8,
  },
  flag: { width: 30, height: 30 },
  code_text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  digits: { paddingLeft: WIDTH + 12 },
});

export const liteStyles = {
  country: {
    backgroundColor: LitePalette.field,
    borderWidth: 0,
    borderRightWidth: 1,
    borderColor: LitePalette.fieldBorder,
    borderTopLeftRadius: LitePalette.radiusField,
    borderBottomLeftRadius: LitePalette.radiusField,
  },
  code_text: { fontFamily: LitePalette.fontMedium, color: LitePalette.fieldValue },
} as const;
