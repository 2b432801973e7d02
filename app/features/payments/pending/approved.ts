import { roundToTwoDecimals } from '@/foundation/format/money';
import { toAmount } from '@/models/amounts';
import type { TerminalAnswer } from '@/platform/terminal/contract';
import type { PendingPayment } from './pendingPayment';

/** What a card pays for, and what it pays on top of that. */
type Approved = Pick<PendingPayment, 'approvedAmount' | 'surcharge'>;

/** Of what was asked. A card that had less has paid less on top, too. */
export function approvedOf(asked: Approved, answer: Pick<TerminalAnswer, 'approvedAmount' | 'approvedSurcharge'>) {
  const whole = toAmount(asked.approvedAmount);
  const approvedAmount = Math.min(whole, answer.approvedAmount ?? whole);
  const surcharge =
    asked.surcharge === null
      ? toAmount(answer.approvedSurcharge)
      : whole && roundToTwoDecimals((asked.surcharge * approvedAmount) / whole);
  return { approvedAmount, surcharge };
}

/** All that has left the card. */
export const takenOf = ({ approvedAmount, surcharge }: Approved) =>
  roundToTwoDecimals(toAmount(approvedAmount) + toAmount(surcharge));
