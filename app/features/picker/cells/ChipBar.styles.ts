/*
 * Holds the measures and colours of the chip row. The lite styles are laid over the ordinary ones
 * and replace just the background and the left padding.
 */
import type { Palette } from '@/foundation/palette';
import { LitePalette } from '@/ui/base/LitePalette';

/**
 * Leaves 8 points around the list of 50, which is centred in it.
 */
export const getContainerHeight = () => 58;
/** Before the first chip. */
export const LEAD = 24;
/**
 * ChipBar subtracts the same number when it scrolls, so padding and scroll target must change
 * together.
 */
export const LITE_LEAD = 16;

export default (colors: Palette) => ({
  container: {
    width: '100%',
    height: getContainerHeight(),
    justifyContent: 'center',
    userSelect: 'none',
    backgroundColor: colors.secondaryContent,
  },
  list: { flexGrow: 0, height: 50 },
  list_content: { alignItems: 'center', paddingLeft: LEAD, paddingRight: 12 },
  line: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 1, backgroundColor: colors.borderSecondary },
});

/** The same on every palette, for the reduced point of sale. */
export const liteStyles = {
  container: { backgroundColor: LitePalette.background },
  list_content: { paddingLeft: LITE_LEAD },
};
