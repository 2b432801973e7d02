/*
 * Lets the list fill whatever the selector leaves, beside or below it; the lite look replaces only
 * the background.
 */
import type { Palette } from '@/foundation/palette';
import { LitePalette } from '@/ui/base/LitePalette';

export default (colors: Palette) => ({
  container: { flex: 1, flexDirection: 'column', backgroundColor: colors.primaryBackground },
  body: { flex: 1, flexDirection: 'row' },
  main: { flex: 1 },
  list: { flex: 1 },
});

export const liteStyles = { container: { backgroundColor: LitePalette.background } };
