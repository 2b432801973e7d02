import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';

export default (colors: Palette) => ({
  selectors: {
    flexDirection: 'row',
    backgroundColor: colors.secondaryContent,
    borderBottomWidth: 1,
    borderBottomColor: colors.borderContent,
  },
  account: { height: 60, flexDirection: 'row', alignItems: 'center', gap: 4, paddingLeft: 24, paddingRight: 4 },
  account_wide: { width: 320, borderRightWidth: 1, borderRightColor: colors.borderContent },
  period: { flex: 1 },
  bar: {
    minHeight: 60,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 8,
    paddingLeft: 24,
    paddingRight: 12,
    backgroundColor: colors.secondaryContent,
    borderTopWidth: 1,
    borderTopColor: colors.borderContent,
  },
  add: {
    flex: 1,
    maxWidth: 400,
    height: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 12,
    backgroundColor: colors.primaryAccent,
    borderRadius: 22,
  },
  add_text: { flexShrink: 1, fontFamily: FontFamily.bold, fontSize: 16, color: colors.textOnDark },
  next: {
    height: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 16,
    backgroundColor: colors.primaryContent,
    borderRadius: 22,
  },
  next_text: { fontFamily: FontFamily.medium, fontSize: 15, color: colors.secondaryAccent },
});
