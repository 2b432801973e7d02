import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';

/** What an item cell adds to its height when it shows a description and allergens. */
export const ALLERGEN_ICON_ROW_EXTRA = 22;

const centered = { alignItems: 'center', justifyContent: 'center' };

export default (colors: Palette) => ({
  container: { flexDirection: 'row', alignItems: 'center' },
  chip: { width: 28, height: 28, borderRadius: 14, marginRight: 10, ...centered },
  chip_compact: { width: 20, height: 20, borderRadius: 10, marginRight: 4, marginTop: 2 },
  label_text: { flex: 1, fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
});
