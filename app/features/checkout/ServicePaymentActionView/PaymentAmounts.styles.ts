/*
 * Builds the styles of the amounts view from a palette, so the colours follow whatever palette is
 * passed in. One group lays out a single centred figure, the other a row of boxes that share its
 * width equally.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';

/**
 * Laid over total, total_selected changes the border colour alone; the width stays 2, so nothing
 * shifts when the choice moves.
 */
export default (colors: Palette) => ({
  single: { alignItems: 'center', paddingVertical: 12 },
  title_text: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.secondaryText },
  pending_text: {
    alignSelf: 'stretch',
    fontFamily: FontFamily.special_bold,
    fontSize: 60,
    lineHeight: 72,
    textAlign: 'center',
    color: colors.primaryText,
  },
  part_text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  double: { flexDirection: 'row', gap: 10, paddingVertical: 16 },
  total: {
    flex: 1,
    minHeight: 92,
    justifyContent: 'center',
    gap: 4,
    paddingHorizontal: 16,
    borderWidth: 2,
    borderColor: colors.borderContent,
    borderRadius: 12,
    backgroundColor: colors.secondaryContent,
  },
  total_selected: { borderColor: colors.positive },
  total_head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  total_text: { fontFamily: FontFamily.special_bold, fontSize: 28, color: colors.primaryText },
});
