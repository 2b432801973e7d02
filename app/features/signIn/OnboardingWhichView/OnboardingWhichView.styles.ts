/*
 * Styles for the screen that asks a newcomer to choose between two cards, stacked by default and
 * side by side in their wide form.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';

/**
 * The wide entries are laid over the plain ones and belong together: cards_wide sets the row, and
 * card_wide lets each card take an equal share of it. In card the theme's elevation is spread
 * last, so its values win over those before it. The scroll content grows to the full height, which
 * centres a short page, while a long one simply scrolls.
 */
export default (colors: Palette) => ({
  container: { flex: 1, backgroundColor: colors.primaryBackground },
  bar: { height: 50, justifyContent: 'center', paddingHorizontal: 6 },
  scroll_content: { flexGrow: 1, justifyContent: 'center', paddingBottom: 24 },
  column: { ...theme(colors).tablet_center, paddingHorizontal: 24 },
  title_text: {
    marginBottom: 24,
    fontFamily: FontFamily.special_bold,
    fontSize: 28,
    color: colors.primaryText,
    textAlign: 'center',
  },
  cards: { gap: 14 },
  cards_wide: { flexDirection: 'row', gap: 16 },
  card: { padding: 20, backgroundColor: colors.secondaryContent, borderRadius: 12, ...theme(colors).elevation2 },
  card_wide: { flex: 1 },
  card_header: { flexDirection: 'row', alignItems: 'center', marginBottom: 12 },
  plate: {
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryContent,
    borderRadius: 12,
  },
  card_title_text: {
    flex: 1,
    marginHorizontal: 14,
    fontFamily: FontFamily.special_bold,
    fontSize: 20,
    color: colors.primaryText,
  },
  point: { flexDirection: 'row', alignItems: 'center', marginTop: 8 },
  bullet: { width: 7, height: 7, borderRadius: 4, backgroundColor: colors.primaryAccent },
  point_text: {
    flex: 1,
    marginLeft: 12,
    fontFamily: FontFamily.regular,
    fontSize: 15,
    lineHeight: 21,
    color: colors.secondaryText,
  },
});
