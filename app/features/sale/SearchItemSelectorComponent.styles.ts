/*
 * Gives the item picker its layout: a container in the palette's background color, and a search
 * field alone or in a header row.
 */
import type { Palette } from '@/foundation/palette';

export default (colors: Palette) => ({
  container: { flex: 1, backgroundColor: colors.primaryBackground },
  search: { marginTop: 16, marginBottom: 8 },
  search_filled: { marginTop: 8, paddingHorizontal: 16 },
  header: { flexDirection: 'row', alignItems: 'center', paddingBottom: 8 },
  header_search: { flex: 1, width: 'auto', paddingRight: 4 },
  header_close: { marginRight: 12 },
});
