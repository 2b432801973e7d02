/*
 * Gives only colours, a corner radius and a title font, but no layout.
 */
import { LitePalette } from '../base/LitePalette';

export default {
  container: {
    backgroundColor: LitePalette.card,
    borderColor: LitePalette.line,
    borderRadius: LitePalette.radiusCard,
  },
  title_text: { fontFamily: LitePalette.fontRegular, color: LitePalette.muted },
} as const;
