/*
 * Gives the sizes that a list can use before a chip is drawn, and builds the chip's styles from
 * the palette. The selected and option styles hold only what changes, so they must come after the
 * base style in a style array.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';

/**
 * The padding of 8 above and below leaves 43 for the body.
 */
export const getContainerHeight = () => 59;
/** Assumed until the chip has been measured. */
export const getContainerWidth = () => 138;

export default (colors: Palette) => ({
  // Lower in a lower bar.
  container: { height: getContainerHeight(), maxHeight: '100%', flexDirection: 'row', paddingVertical: 8 },
  body: {
    height: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    marginRight: 8,
    paddingHorizontal: 12,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderPrimary,
    borderRadius: 8,
  },
  body_selected: { borderColor: colors.primaryContent },
  body_option: { borderColor: colors.optionSelectedBorder },
  mark: { width: 10, height: 10, marginRight: 6, borderRadius: 5 },
  label_text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  label_selected_text: { color: colors.textOnDark },
  label_option_text: { color: colors.primaryText },
});
