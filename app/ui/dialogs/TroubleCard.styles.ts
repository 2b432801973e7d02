import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';
import { theme } from '../base/theme';

export default (colors: Palette) => ({
  card: {
    ...theme(colors).elevation5,
    width: '100%',
    maxWidth: 460,
    padding: 14,
    gap: 12,
    borderRadius: 12,
    borderLeftWidth: 5,
    borderColor: colors.aux07,
    backgroundColor: colors.primaryContent,
  },
  message: { flexDirection: 'row', alignItems: 'flex-start', gap: 12 },
  texts: { flex: 1, gap: 2 },
  title: { fontFamily: FontFamily.bold, fontSize: 16, lineHeight: 21, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 14, lineHeight: 19, color: colors.secondaryText },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  button: { flexGrow: 1, flexBasis: 120, height: 44 },
  button_surface: { height: 44 },
  button_text: { fontSize: 15 },
});
