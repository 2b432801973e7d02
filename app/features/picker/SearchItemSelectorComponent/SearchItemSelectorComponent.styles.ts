/*
 * Lets the embedded picker fill its place, on the palette's primary background.
 */
import type { Palette } from '@/foundation/palette';

export default (colors: Palette) => ({
  container: { flex: 1, backgroundColor: colors.primaryBackground },
});
