import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';

export default (colors: Palette) => ({
  container: {
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryContent,
    overflow: 'hidden',
  },
  // The picture reaches past the edge, so that no line of the ground shows around it.
  image: { top: -2, right: -2, bottom: -2, left: -2 },
  initials_text: { fontFamily: FontFamily.regular, color: colors.primaryText },
});
