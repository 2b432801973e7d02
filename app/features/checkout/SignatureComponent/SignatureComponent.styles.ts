/*
 * Builds the looks of the signature sheet from the palette and fixes its height. Inside the
 * clipped `area` three things share the space: the guide at the bottom, the pad over the full
 * surface and the clear button in the top right corner.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';

/**
 * The sheet's single snap point. `area` has `flex: 1`, so it gets what the header, buttons and
 * gaps leave of this.
 */
export const HEIGHT = 440;

/**
 * On the web, `touchAction` and `userSelect` on `pad` keep a stroke from scrolling the page or
 * selecting text.
 */
export default (colors: Palette) => ({
  container: { ...theme(colors).tablet_center, flex: 1, gap: 16, paddingHorizontal: 20, paddingBottom: 16 },
  header: { flexDirection: 'row', alignItems: 'baseline', justifyContent: 'space-between', gap: 12 },
  title_text: { flexShrink: 1, fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  amount_text: { fontFamily: FontFamily.bold, fontSize: 20, color: colors.primaryText },
  area: {
    flex: 1,
    overflow: 'hidden',
    borderWidth: 2,
    borderColor: colors.thirdText,
    borderRadius: 12,
    backgroundColor: colors.secondaryContent,
  },
  guide: { position: 'absolute', right: 24, bottom: 20, left: 24, gap: 8, alignItems: 'center' },
  line: { height: 1, alignSelf: 'stretch', backgroundColor: colors.secondaryText },
  label_text: { fontFamily: FontFamily.regular, fontSize: 18, color: colors.secondaryText },
  pad: { ...theme(colors).absolute_fill, touchAction: 'none', userSelect: 'none', cursor: 'crosshair' },
  clear: {
    position: 'absolute',
    top: 8,
    right: 8,
    height: 40,
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderRadius: 20,
    backgroundColor: colors.primaryContent,
  },
  clear_text: { fontFamily: FontFamily.bold, fontSize: 16, color: colors.secondaryAccent },
  buttons: { flexDirection: 'row', gap: 12 },
  button: { flex: 1 },
  button_surface: { borderRadius: 8 },
});
