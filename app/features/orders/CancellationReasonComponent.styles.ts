import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';

export default (colors: Palette) => ({
  container: { ...theme(colors).tablet_center, paddingHorizontal: 24 },
  title_text: { fontFamily: FontFamily.special_bold, fontSize: 18, color: colors.primaryText },
  message_text: {
    marginTop: 6,
    marginBottom: 16,
    fontFamily: FontFamily.regular,
    fontSize: 16,
    lineHeight: 22,
    color: colors.secondaryText,
  },
  reason: {
    height: 45,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 12,
    borderWidth: 1,
    borderColor: colors.borderPrimary,
    borderRadius: 8,
  },
  reason_wrong: { borderColor: colors.crimson },
  reason_text: { flex: 1, fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  problem_text: { height: 28, paddingTop: 4, fontFamily: FontFamily.regular, fontSize: 14, color: colors.crimson },
  confirm: { marginTop: 16, marginBottom: 10 },
  button: { borderRadius: 8 },
});
