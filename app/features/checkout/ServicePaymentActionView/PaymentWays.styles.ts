import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';
import { payTile } from '../CashTiles.styles';

export default (colors: Palette) => ({
  container: { gap: 20, paddingTop: 8, paddingBottom: 24 },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  stored: { gap: 10 },
  stored_text: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.secondaryText },
  tile: payTile(colors),
  /** Two beside each other. */
  tile_other: {
    flexBasis: '45%',
    minHeight: 56,
    flexDirection: 'row',
    justifyContent: 'flex-start',
    gap: 8,
    paddingHorizontal: 12,
  },
  tile_card: {
    height: 68,
    flexDirection: 'row',
    gap: 12,
    borderColor: colors.primaryAccent,
    backgroundColor: colors.primaryAccent,
  },
  card_text: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.textOnDark },
  other_text: { flex: 1, fontFamily: FontFamily.medium, fontSize: 16, color: colors.primaryText },
});
