import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';

export default (colors: Palette) => ({
  container: { marginTop: 24 },
  name_text: {
    marginHorizontal: 24,
    marginBottom: 8,
    fontFamily: FontFamily.regular,
    fontSize: 13,
    color: colors.secondaryText,
  },
  stage: { paddingHorizontal: 24 },
  stage_wide: { paddingHorizontal: 0 },
});
