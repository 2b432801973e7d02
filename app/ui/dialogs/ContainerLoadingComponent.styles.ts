/*
 * Builds the styles of the loading cover from a palette: a centring overlay and a translucent
 * shade inside it.
 */
import type { Palette } from '@/foundation/palette';
import { theme } from '../base/theme';

export default (colors: Palette) => ({
  container: { flex: 1 },
  loading_overlay: { ...theme(colors).absolute_fill, alignItems: 'center', justifyContent: 'center' },
  shade: { ...theme(colors).absolute_fill, backgroundColor: colors.primaryBackground, opacity: 0.8 },
});
