import { LitePalette } from '../base/LitePalette';

const flat = { elevation: 0, boxShadow: 'none' };

export default {
  container: { height: 52 },
  button_container: {
    ...flat,
    height: 52,
    backgroundColor: LitePalette.blue,
    borderRadius: LitePalette.radiusButton,
  },
  inverse_container: {
    backgroundColor: LitePalette.secondary,
    borderWidth: 1,
    borderColor: LitePalette.secondaryBorder,
  },
  disabled_container: { backgroundColor: LitePalette.disabled, borderColor: LitePalette.disabled },
  button_title: { fontFamily: LitePalette.fontBold, fontSize: 16, color: LitePalette.background },
  inverse_title: { color: LitePalette.secondaryText },
  loading_overlay: { borderRadius: LitePalette.radiusButton },
} as const;
