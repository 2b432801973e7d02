import { roundToTwoDecimals } from '@/foundation/format/money';
import { toAmount } from '../amounts';
import type { WebPresence } from './WebPresence';

export type ProtectionFees = Pick<WebPresence, 'protectionFixedFee' | 'protectionPercentageFee'>;

/** The part of a visit that is paid ahead, and stays with the shop if the customer calls it off. */
export const paidAhead = ({ protectionFixedFee, protectionPercentageFee }: ProtectionFees, total: number) =>
  roundToTwoDecimals(Math.min(total, toAmount(protectionFixedFee) + total * toAmount(protectionPercentageFee)));
