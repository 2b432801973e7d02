import type { Palette } from '@/foundation/palette';
import { theme } from '../base/theme';

export default (colors: Palette) => ({
  container: { flex: 1 },
  search: { ...theme(colors).tablet_center, marginVertical: 8 },
  list: { flex: 1 },
  list_content: { ...theme(colors).tablet_center, paddingBottom: 24 },
  confirm: { ...theme(colors).mh24, ...theme(colors).tablet_self_center, marginVertical: 12 },
});
