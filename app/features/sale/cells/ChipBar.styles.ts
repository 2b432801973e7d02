/*
 * Builds the look of a horizontal bar of chips, each with room for a coloured dot and a title. The
 * default export depends on the palette, while the lite set has fixed colours and names only the
 * keys that differ, so sizes such as the chip's height are found in the default alone.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/FontFamily';
import { LitePalette } from '@/ui/LitePalette';

export const getContainerHeight = () => 58;
/** Before the first chip. */
export const LEAD = 24;
/**
 * Takes the place of the 24 in the lite set's list padding.
 */
export const LITE_LEAD = 16;

/**
 * Heights depend on each other: chips of 44 sit centred in a list of 50, inside a container of 58.
 * A radius of 22 is half the chip's height, which makes its ends round. After the last chip there
 * are 20 free, its own margin of 8 and the padding of 12.
 */
export default (colors: Palette) => ({
  container: { width: '100%', height: getContainerHeight(), backgroundColor: colors.primaryBackground },
  list: { flexGrow: 0, height: 50 },
  list_content: { alignItems: 'center', paddingLeft: LEAD, paddingRight: 12 },
  line: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 1, backgroundColor: colors.borderSecondary },
  chip: {
    height: 44,
    minWidth: 64,
    marginRight: 8,
    paddingHorizontal: 16,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderSecondary,
    borderRadius: 22,
  },
  chip_selected: { backgroundColor: colors.optionSelectedBackground, borderColor: colors.primaryAccent },
  dot: { width: 10, height: 10, marginRight: 8, borderRadius: 5 },
  title_text: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.primaryText },
  title_selected_text: { fontFamily: FontFamily.bold, color: colors.secondaryAccent },
});

/** The same on every palette, for the reduced point of sale. */
export const liteStyles = {
  container: { backgroundColor: LitePalette.background },
  list_content: { paddingLeft: LITE_LEAD },
  chip: { backgroundColor: LitePalette.background, borderColor: LitePalette.line },
  chip_selected: { backgroundColor: LitePalette.selected, borderColor: LitePalette.selectedBorder },
  title_text: { fontFamily: LitePalette.fontMedium, color: LitePalette.ink },
  title_selected_text: { fontFamily: LitePalette.fontBold, color: LitePalette.blue },
};
