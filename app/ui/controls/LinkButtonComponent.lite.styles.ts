import { LitePalette } from '../base/LitePalette';

export default {
  title_text: {
    fontFamily: LitePalette.fontBold,
    fontSize: 15,
    color: LitePalette.blue,
    textDecorationLine: 'none',
  },
} as const;
