/*
 * Gives a chip its shape, and its colours and fonts in four layers: plain, lite, selected and lite
 * selected. The lite layers carry no sizes, so a chip measures the same height and padding in both
 * looks.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';
import { LitePalette } from '@/ui/base/LitePalette';

/**
 * The radius is half the height, 22 of 44, which rounds the ends fully; the dot does the same with
 * 5 of 10. Selected entries hold just what differs, so the size of the text still comes from
 * title_text.
 */
export default (colors: Palette) => ({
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
    borderColor: colors.borderPrimary,
    borderRadius: 22,
  },
  chip_selected: { backgroundColor: colors.optionSelectedBackground, borderColor: colors.primaryAccent },
  dot: { width: 10, height: 10, marginRight: 8, borderRadius: 5 },
  title_text: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.primaryText },
  title_selected_text: { fontFamily: FontFamily.bold, color: colors.secondaryAccent },
});

/** The same on every palette, for the reduced point of sale. */
export const liteStyles = {
  chip: { backgroundColor: LitePalette.background, borderColor: LitePalette.line },
  chip_selected: { backgroundColor: LitePalette.selected, borderColor: LitePalette.selectedBorder },
  title_text: { fontFamily: LitePalette.fontMedium, color: LitePalette.ink },
  title_selected_text: { fontFamily: LitePalette.fontBold, color: LitePalette.blue },
};
