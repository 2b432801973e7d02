import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';

/** What the forms of events have besides fields. */
export default (colors: Palette) => ({
  /** Says below a field what follows from it. */
  hint: { fontFamily: FontFamily.regular, fontSize: 14, lineHeight: 19, color: colors.secondaryText },
  cover: { height: 184, borderRadius: 8 },
});
