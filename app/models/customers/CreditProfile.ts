/*
 * Holds the terms of credit and brings what arrives into the declared types. The initial values
 * stand for whatever the source leaves out, whereas an explicit null replaces them and stays null
 * through `normalize`.
 */
import { Model, type OneOf } from '../Model';
import type { Currency } from '../places/Currency';

export const CreditBillingPeriod = { MONTHLY: 'monthly', YEARLY: 'yearly' } as const;
export type CreditBillingPeriod = OneOf<typeof CreditBillingPeriod>;

export const CREDIT_PROFILE_DUE_DAY_PRESETS: readonly number[] = [15, 30, 45, 60];

/** Terms under which customers buy now and pay by invoice later. */
export class CreditProfile extends Model {
  static override dates = ['periodEnd', 'createdAt'];
  id: number | null = null;
  businessId: number | null = null;
  userId: number | null = null;
  name: string | null = null;
  billingPeriod: CreditBillingPeriod | null = CreditBillingPeriod.MONTHLY;
  periodEnd: Date | null = null;
  limitAmount: number | null = null;
  currency: Currency | null = null;
  active: boolean | null = true;
  generateInvoicesOnDemand: boolean | null = false;
  invoiceDueDays: number | null = 30;
  createdAt: Date | null = null;

  protected override normalize() {
    // Null is kept apart because `Number(null)` is 0, which would turn a missing limit into a
    // limit of nothing. A text such as '1500.50' becomes 1500.5.
    if (this.limitAmount !== null) this.limitAmount = Number(this.limitAmount);
    if (this.invoiceDueDays !== null) this.invoiceDueDays = Number(this.invoiceDueDays);
    if (this.generateInvoicesOnDemand !== null) this.generateInvoicesOnDemand = Boolean(this.generateInvoicesOnDemand);
  }
}
