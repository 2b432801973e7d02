import { LitePalette } from '../base/LitePalette';

export default {
  container: {
    backgroundColor: LitePalette.tint,
    borderColor: LitePalette.cardBorder,
    borderRadius: LitePalette.radiusCard,
  },
  title_text: { fontFamily: LitePalette.fontBold, color: LitePalette.ink },
  subtitle_text: { fontFamily: LitePalette.fontRegular, color: LitePalette.muted },
} as const;
