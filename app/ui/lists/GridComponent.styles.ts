import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';

export default (colors: Palette) => ({
  container: { flex: 1, flexDirection: 'column' },
  content: { flex: 1, alignSelf: 'stretch', flexDirection: 'row', flexWrap: 'wrap' },
  cell: { alignItems: 'center', justifyContent: 'center', paddingHorizontal: 12, paddingVertical: 8 },
  choice: { width: '100%', height: '100%', alignItems: 'center', justifyContent: 'center', borderRadius: 8 },
  choice_selected: { backgroundColor: colors.primaryContent },
  label_text: { fontFamily: FontFamily.bold, fontSize: 16, color: colors.primaryText },
});
