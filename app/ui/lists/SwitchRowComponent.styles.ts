/*
 * Holds the row's styles in two layers: the usual ones, built from the palette, and liteStyles,
 * which the row lays over them. The second layer names only what differs, so the row direction and
 * the centring still come from the first.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';
import { LitePalette } from '../base/LitePalette';

/**
 * The container sets no height itself, so only a row with fixedHeight is held to this one.
 */
export const getContainerHeight = () => 90;

export default (colors: Palette) => ({
  container: { flexDirection: 'row', alignItems: 'center', paddingVertical: 12 },
  text_container: { flex: 1, marginRight: 16 },
  title_text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  subtitle_text: { marginTop: 4, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  control: { width: 52, height: 40, alignItems: 'center', justifyContent: 'center' },
});

export const liteStyles = {
  container: {
    marginTop: 8,
    paddingVertical: 12,
    paddingHorizontal: 14,
    backgroundColor: LitePalette.card,
    borderWidth: 1,
    borderColor: LitePalette.cardBorder,
    borderRadius: LitePalette.radiusCard,
  },
  title_text: { fontFamily: LitePalette.fontBold, fontSize: 16, color: LitePalette.ink },
  subtitle_text: { fontFamily: LitePalette.fontRegular, fontSize: 13, color: LitePalette.muted },
};
