/*
 * Holds the measures and colours of the header bar. The default export builds the full set from
 * the theme's palette, and liteStyles has overrides laid after entries of the same name, so
 * whatever an override leaves out keeps its base value.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';
import { LitePalette } from '../base/LitePalette';

/**
 * The height of the row alone; the divider below it adds 1, which makes 51.
 */
export const getContainerHeight = () => 50;

/**
 * The centred title is positioned absolutely and so ignores the row's padding; its left and right
 * of 20 repeat that padding. The search variant of the leading group stops it from growing, which
 * leaves the free width to the field.
 */
export default (colors: Palette) => ({
  container: { width: '100%', flexDirection: 'column', backgroundColor: colors.secondaryContent, zIndex: 1 },
  row: {
    height: getContainerHeight(),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 20,
  },
  row_centered: { justifyContent: 'center' },
  row_end: { justifyContent: 'flex-end' },
  leading: { marginLeft: -14 },
  leading_group: { flex: 1, flexDirection: 'row', alignItems: 'center', marginRight: 16 },
  leading_group_search: { flexGrow: 0, flexShrink: 1, flexBasis: 'auto', maxWidth: 280, marginRight: 4 },
  title_text: { flexShrink: 1, fontFamily: FontFamily.special_bold, fontSize: 18, color: colors.primaryText },
  title_center_container: {
    position: 'absolute',
    top: 0,
    right: 20,
    bottom: 0,
    left: 20,
    alignItems: 'center',
    justifyContent: 'center',
  },
  title_container: { flex: 1, justifyContent: 'center' },
  search_container: { flex: 1, marginLeft: 8 },
  search: { height: 44, paddingHorizontal: 0 },
  controls: { flexShrink: 0, flexDirection: 'row', alignItems: 'center' },
  bar: { flexShrink: 0, flexDirection: 'row', alignItems: 'center', marginRight: -8 },
  divider: { height: 1, backgroundColor: colors.borderContent },
});

export const liteStyles = {
  container: { backgroundColor: LitePalette.background },
  title_text: { fontFamily: LitePalette.fontBold, fontSize: 18, color: LitePalette.title },
  divider: { height: 1, backgroundColor: LitePalette.headerLine },
};
