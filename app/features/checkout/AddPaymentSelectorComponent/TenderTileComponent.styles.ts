/*
 * Gives a tile its shared frame and two layouts, compact with the icon above the name and extended
 * with both in a row.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';

/**
 * Room for a 32 high icon and two text lines of 16, 64 in all, plus the borders.
 */
export const COMPACT_HEIGHT = 76;
const EXTENDED_HEIGHT = 56;

export default (colors: Palette) => ({
  tile: {
    flex: 1,
    alignItems: 'center',
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 10,
    backgroundColor: colors.primaryContent,
  },
  compact: { height: COMPACT_HEIGHT, justifyContent: 'center', paddingHorizontal: 6 },
  extended: { height: EXTENDED_HEIGHT, flexDirection: 'row', gap: 12, paddingHorizontal: 16 },
  title_text: { fontFamily: FontFamily.bold, color: colors.primaryText },
  compact_text: { maxWidth: '100%', fontSize: 14, lineHeight: 16, textAlign: 'center' },
  extended_text: { flex: 1, fontSize: 17 },
  chosen_text: { color: colors.textOnDark },
});
