import { TransactionType } from '@/models/payments/Transaction';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { isApproved, isRefused } from './historyRecords';

type Answer = { resultCode?: string } | null | undefined;

/** Whether the terminal has done it. Some terminals have codes of their own for refunds, and for refunds only. */
export function isApprovedAs(type: TransactionType, answer: Answer) {
  if (isApproved(answer)) return true;
  if (type !== TransactionType.REFUND) return false;
  const app = ApplicationManager.getInstance();
  const isS1F2 = app.isPemberloS1F2Device() || app.isBrisoltS1F2Device();
  return (answer?.resultCode === '0' && (isS1F2 || app.isZentrovaDevice())) || (answer?.resultCode === '000' && isS1F2);
}

/** Whether it has said in so many words that it has not. */
export const isRefusedAs = (type: TransactionType, answer: Answer) => isRefused(answer) && !isApprovedAs(type, answer);
