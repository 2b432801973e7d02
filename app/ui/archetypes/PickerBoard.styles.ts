/*
 * Makes styles from a palette; the search field borrows the tablet centring.
 */
import type { Palette } from '@/foundation/palette';
import { theme } from '../base/theme';

export default (colors: Palette) => ({
  container: { flex: 1 },
  search: { ...theme(colors).tablet_center, marginVertical: 8 },
});
