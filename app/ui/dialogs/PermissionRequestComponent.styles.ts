/*
 * Builds the styles of the permission sheet's content from a palette. `space` takes up the height
 * left over and so pushes the button to the bottom; the button stretches itself because the
 * container centres its children.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';

export default (colors: Palette) => ({
  container: { flex: 1, alignItems: 'center', paddingTop: 20 },
  title_text: {
    marginTop: 20,
    marginHorizontal: 24,
    fontFamily: FontFamily.bold,
    fontSize: 20,
    color: colors.primaryText,
    textAlign: 'center',
  },
  message_text: {
    marginTop: 4,
    marginHorizontal: 24,
    fontFamily: FontFamily.regular,
    fontSize: 16,
    color: colors.secondaryText,
    textAlign: 'center',
  },
  space: { flex: 1 },
  button: { alignSelf: 'stretch', marginHorizontal: 24, marginBottom: 24 },
});
