/*
 * Styles a centred row of equal cells, set wider apart on a tablet. The cursor and empty cells
 * differ only in border colour; a cell without either style has no border.
 */
import type { Palette } from '@/foundation/palette';
import { device } from '@/platform/device';
import { FontFamily } from '../base/FontFamily';

export default (colors: Palette) => ({
  container: { flexDirection: 'row', justifyContent: 'center' },
  cell: {
    width: 30,
    flexShrink: 1,
    height: 40,
    marginHorizontal: device.profile().tablet ? 16 : 4,
    alignItems: 'center',
    justifyContent: 'center',
  },
  cursor_cell: { borderWidth: 1, borderRadius: 4, borderColor: colors.primaryAccent },
  empty_cell: { borderWidth: 1, borderRadius: 4, borderColor: colors.thirdText },
  code_text: { fontFamily: FontFamily.black, fontSize: 24, color: colors.primaryText },
});
