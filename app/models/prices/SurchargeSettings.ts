import { roundToTwoDecimals } from '@/foundation/format/money';
import { toAmount } from '../amounts';
import { Model } from '../Model';

export class SurchargeSettings extends Model {
  id: number | null = null;
  userId: number | null = null;
  fixed: number | null = null;
  rate: number | null = null;
  enabled = false;
  createdAt: string | null = null;
}

/** The surcharge in force, as the server answers it. Its rates are percentages: 3 is 3 %. */
export type SurchargePolicy = {
  enabled?: boolean | number | string | null;
  rate?: number | string | null;
  fixed?: number | string | null;
  maxRate?: number | string | null;
};

/** What to add to an amount that a credit card pays. */
export const creditSurchargeAmount = (policy: SurchargePolicy | null | undefined, amount: number) => {
  if (!policy?.enabled) return 0;
  const surcharge = roundToTwoDecimals((amount * toAmount(policy.rate)) / 100 + toAmount(policy.fixed));
  const cap = policy.maxRate == null ? surcharge : roundToTwoDecimals((amount * toAmount(policy.maxRate)) / 100);
  return Math.max(Math.min(surcharge, cap), 0);
};
