import { LitePalette } from './LitePalette';

export default {
  label_text: {
    fontFamily: LitePalette.fontBold,
    fontSize: 12,
    letterSpacing: 0.5,
    textTransform: 'uppercase',
    color: LitePalette.label,
  },
} as const;
