import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';
import { LitePalette } from '../base/LitePalette';

export default (colors: Palette) => ({
  scroll: { flex: 1, alignSelf: 'stretch' },
  scroll_content: { flexGrow: 1 },
  container: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', padding: 24 },
  resource: {
    width: 120,
    height: 120,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryContent,
    borderRadius: 60,
  },
  content: { alignSelf: 'center', alignItems: 'center', width: '100%', maxWidth: 400 },
  title_text: {
    marginTop: 24,
    fontFamily: FontFamily.special_bold,
    fontSize: 20,
    color: colors.primaryText,
    textAlign: 'center',
  },
  subtitle_text: {
    marginTop: 8,
    fontFamily: FontFamily.regular,
    fontSize: 16,
    lineHeight: 23,
    color: colors.secondaryText,
    textAlign: 'center',
  },
  button: { marginTop: 24, alignSelf: 'stretch' },
  link: { marginTop: 12 },
});

export const liteStyles = {
  resource: { backgroundColor: LitePalette.iconTile },
  title_text: { fontFamily: LitePalette.fontBold, color: LitePalette.ink },
  subtitle_text: { fontFamily: LitePalette.fontRegular, color: LitePalette.muted },
};
