/*
 * Builds the look of the search field from a palette, plus a fixed set of overrides for the
 * outlined variant. The icon, the clear button and the inline scan button lie absolutely over the
 * text input, so its paddings must keep the text clear of them.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';

export const getContainerHeight = () => 50;

const centered = { alignItems: 'center', justifyContent: 'center' };

/**
 * The right padding follows what covers the input. Beside the small scan button the clear button
 * starts 36 from the right and is 40 wide, so its centred icon of 20 spans 46 to 66, within the
 * padding of 70.
 */
export default (colors: Palette) => ({
  container: {
    width: '100%',
    height: getContainerHeight(),
    flexDirection: 'row',
    paddingHorizontal: 24,
    ...centered,
  },
  field: { flex: 1, height: '100%', justifyContent: 'center' },
  text_input: {
    width: '100%',
    height: '100%',
    maxHeight: 48,
    paddingLeft: 34,
    paddingRight: 45,
    backgroundColor: colors.primaryContent,
    borderWidth: 0,
    borderRadius: 8,
    fontFamily: FontFamily.regular,
    fontSize: 16,
    color: colors.primaryText,
  },
  text_input_inline: { paddingRight: 70 },
  text_input_inline_large: { paddingRight: 124 },
  text_input_rounded: { borderRadius: 24 },
  icon_container: { position: 'absolute', left: 4, top: 0, bottom: 0, width: 30, ...centered },
  clear_button: { position: 'absolute', right: 0, top: 0, bottom: 0, width: 40, ...centered },
  clear_button_inline: { right: 36 },
  inline_container: { position: 'absolute', right: 8, top: 0, bottom: 0, ...centered },
});

/** The same on every palette, for the screens of the reduced point of sale. */
export const outlinedStyles = {
  text_input: { backgroundColor: '#f2f4f6', borderRadius: 12, color: '#203b5d' },
  icon_container: { left: 6 },
};
