/*
 * Gives the line editor its measures and colours as a function of the palette, so that the colours
 * follow the appearance in use; the wide layout takes its columns, details and footer from here.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';

/**
 * The flex values share out the width: summary has 1 and panel 2, so 1200 points become 400 and
 * 800. The navigation keeps its 220, and what stands beside it takes the rest. The floating style
 * is invisible and lets presses through; floating_shown must come after it in a style array,
 * because the later value wins.
 */
export default (colors: Palette) => ({
  container: { flex: 1 },
  column: { ...theme(colors).tablet_center, flex: 1 },
  list: { flex: 1 },
  list_content: { paddingHorizontal: 24 },
  floating: { position: 'absolute', top: 0, left: 0, right: 0, opacity: 0, pointerEvents: 'none' },
  floating_shown: { opacity: 1, pointerEvents: 'auto' },
  footer: { paddingHorizontal: 24, paddingVertical: 12, borderTopWidth: 1, borderTopColor: colors.borderSecondary },
  footer_with_total: { flexDirection: 'row', alignItems: 'center' },
  /** Stays in sight wherever the list of modifiers stands. */
  total: { flex: 0.8, marginRight: 16 },
  total_name_text: { fontFamily: FontFamily.medium, fontSize: 15, color: colors.secondaryText },
  total_text: { fontFamily: FontFamily.black, fontSize: 24, color: colors.primaryText },
  button: { maxWidth: '100%', height: 56 },
  button_surface: { height: 56, borderRadius: 8 },
  wide: { flex: 1, flexDirection: 'row' },
  summary: { flex: 1, borderRightWidth: 1, borderRightColor: colors.borderSecondary },
  summary_content: { paddingHorizontal: 20, paddingBottom: 24 },
  panel: { flex: 2 },
  groups: { flex: 1, flexDirection: 'row', paddingHorizontal: 12 },
  group: { flex: 1 },
  group_content: { paddingHorizontal: 8 },
  navigation: { width: 220, borderRightWidth: 1, borderRightColor: colors.borderSecondary },
  detail: { minHeight: 34, flexDirection: 'row', alignItems: 'center' },
  detail_text: { flex: 1, marginLeft: 8, fontFamily: FontFamily.regular, fontSize: 17, color: colors.primaryText },
  detail_amount_text: { fontFamily: FontFamily.medium, fontSize: 17, color: colors.secondaryText },
});
