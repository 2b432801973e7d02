/*
 * Builds the option row's styles from a palette, and holds the one height that its fixed form and
 * its announced size share.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';

/**
 * Room for one title line and two subtitle lines, to which fixed rows are cut. Changing it changes
 * both the drawn and the announced height.
 */
export const getContainerHeight = () => 90;

/**
 * The transparent border keeps its width, so selecting a row only recolours it and moves nothing.
 */
export default (colors: Palette) => ({
  container: {
    minHeight: 60,
    flexDirection: 'row',
    alignItems: 'center',
    paddingVertical: 12,
    borderWidth: 1,
    borderColor: colors.transparent,
    borderRadius: 8,
  },
  selectable_container: { paddingHorizontal: 12 },
  selected_container: { backgroundColor: colors.optionSelectedBackground, borderColor: colors.optionSelectedBorder },
  icon_container: { width: 28, marginRight: 16, alignItems: 'center' },
  text_container: { flex: 1, marginRight: 8 },
  title_line: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  title_text: { flexShrink: 1, fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  /** A record is known by its name, in every list alike. */
  name_text: { fontFamily: FontFamily.bold, fontSize: 17 },
  title_selected_text: { fontFamily: FontFamily.medium },
  subtitle_text: { marginTop: 4, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
});
