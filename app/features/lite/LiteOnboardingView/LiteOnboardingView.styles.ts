import { LitePalette } from '@/ui/base/LitePalette';
import { litePage } from '../litePage';

export default () => ({
  page: litePage,
  header: { height: 52, flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 16 } as const,
  icon: { width: 44, height: 44, marginHorizontal: -12, alignItems: 'center', justifyContent: 'center' } as const,
  brand: { flex: 1, fontFamily: LitePalette.fontBold, fontSize: 18, color: LitePalette.brand },
  count: { fontFamily: LitePalette.fontMedium, fontSize: 14, color: LitePalette.muted },
  track: { height: 4, flexDirection: 'row', gap: 4, marginHorizontal: 16 } as const,
  part: { flex: 1, backgroundColor: LitePalette.iconTile, borderRadius: 2 },
  part_passed: { backgroundColor: LitePalette.blue },
  scroll: { flexGrow: 1, gap: 16, padding: 16 },
  foot: { gap: 4, paddingHorizontal: 16, paddingVertical: 12 },
});
