import { fromMinor } from '@/features/draft/liteCart';
import { formatAmount } from '@/foundation/format/money';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/** Nobody sells for more with two thumbs; what would go over it is a slip. */
const MOST_MINOR = 9_999_999;

export const formatMinor = (minor: number) =>
  formatAmount(ApplicationManager.getInstance().getCurrency(), fromMinor(minor));

/** As at a cash register: each digit moves the others to the left. */
export const typeDigit = (minor: number, digit: number) => {
  const next = minor * 10 + digit;
  return next > MOST_MINOR ? minor : next;
};
export const deleteDigit = (minor: number) => Math.trunc(minor / 10);
