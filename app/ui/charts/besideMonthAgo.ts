import { figures } from '@/foundation/texts/figures';
import { fillText, textsOf } from '@/foundation/texts/Localization';

const texts = textsOf(figures);

/** A figure of this month, and how it stood when the last one was as old. Nothing can be said of a change from nothing. */
export const besideMonthAgo = (now: number, before: number, write: (value: number) => string = String) => ({
  value: write(now),
  change: before ? Math.round((100 * (now - before)) / before) : null,
  subtitle: fillText(texts.figures_month_ago, { value: write(before) }),
});
