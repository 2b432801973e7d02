/*
 * Styles the dialog card for two looks: the default export builds the full set from a palette, and
 * `liteStyles` holds the overrides that DialogCard lays over it when `isLiteFocus()` is true. What
 * an override leaves out, such as the card's `maxWidth` of 440, stays in force.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';
import { LitePalette } from '../base/LitePalette';

export default (colors: Palette) => ({
  container: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 20 },
  card: {
    width: '100%',
    maxWidth: 440,
    maxHeight: '100%',
    padding: 24,
    borderRadius: 8,
    backgroundColor: colors.primaryContent,
  },
  scroll: { flexGrow: 0 },
  title_text: { fontFamily: FontFamily.regular, fontSize: 16, lineHeight: 22, color: colors.primaryText },
  buttons: { flexDirection: 'row', justifyContent: 'center', gap: 8, marginTop: 24 },
  button: { flexShrink: 1, width: 140, height: 38 },
  buttons_below: { flexDirection: 'column' },
  button_below: { flex: 0, flexBasis: 'auto', width: '100%' },
  button_surface: { height: 38 },
  negative_surface: {
    backgroundColor: colors.auxContent,
    // On the dark palette it has the colour of the card.
    borderWidth: colors.auxContent === colors.primaryContent ? 1 : 0,
    borderColor: colors.thirdText,
  },
  button_text: { fontSize: 16 },
  negative_text: { color: colors.textOnDark },
});

/**
 * `paddingHorizontal` and `paddingVertical` win over the plain `padding: 24` of the base card, so
 * the lite card gets 20 and 22 without having to reset it.
 */
export const liteStyles = {
  card: {
    paddingHorizontal: 20,
    paddingVertical: 22,
    borderWidth: 1,
    borderColor: LitePalette.cardBorder,
    borderRadius: LitePalette.radiusCard,
    backgroundColor: LitePalette.background,
  },
  title_text: { fontFamily: LitePalette.fontMedium, fontSize: 16, lineHeight: 22, color: LitePalette.ink },
  button: { flex: 1, height: 52 },
} as const;
