import { LitePalette } from '@/ui/base/LitePalette';
import { litePage } from './litePage';

export default () => ({
  page: litePage,
  content: { flex: 1, justifyContent: 'space-between', paddingHorizontal: 16, paddingBottom: 12 } as const,
  paid: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 12 } as const,
  paid_tall: { flexDirection: 'column', gap: 8 } as const,
  tick: { width: 60, height: 60 },
  tick_tall: { width: 96, height: 96 },
  texts_tall: { alignItems: 'center' } as const,
  total: { fontFamily: LitePalette.fontBlack, fontSize: 36, lineHeight: 40, color: LitePalette.ink },
  text: { fontFamily: LitePalette.fontMedium, fontSize: 15, textAlign: 'center', color: LitePalette.muted } as const,
  /** Counted into a hand now, perhaps behind the question whether to print. */
  change: { fontFamily: LitePalette.fontBold, fontSize: 19, textAlign: 'center', color: LitePalette.ink } as const,
  code: { alignItems: 'center', gap: 8 } as const,
  deliveries: { width: '100%', maxWidth: 480, flexDirection: 'row', alignSelf: 'center' } as const,
  delivery: { flex: 1, alignItems: 'center', gap: 2 } as const,
  delivery_disabled: { opacity: 0.35 },
  delivery_text: {
    fontFamily: LitePalette.fontMedium,
    fontSize: 14,
    textAlign: 'center',
    color: LitePalette.secondaryText,
  } as const,
  ways: { gap: 8 },
  notice: { flex: 1, alignItems: 'center', gap: 10, paddingHorizontal: 8 } as const,
  notice_title: {
    fontFamily: LitePalette.fontBold,
    fontSize: 22,
    textAlign: 'center',
    color: LitePalette.ink,
  } as const,
  notice_text: {
    fontFamily: LitePalette.fontMedium,
    fontSize: 16,
    lineHeight: 22,
    textAlign: 'center',
    color: LitePalette.muted,
  } as const,
});
