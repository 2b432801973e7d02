import { ConnectionManager } from '@/api/ConnectionManager';
import { SubscriptionCodesApi } from '@/api/subscriptionCodes';
import type { Subscription } from '@/models/subscriptions/Subscription';
import {
  SubscriptionSubscriber,
  type SubscriptionSubscriberDetail,
} from '@/models/subscriptions/SubscriptionSubscriber';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/** What somebody is about to join, and for how much; without an amount for what the plan costs. */
export interface Wish {
  plan: Subscription;
  details: SubscriptionSubscriberDetail[];
  amount: number | null;
}

export type EnrolmentTotals = Awaited<
  ReturnType<InstanceType<typeof SubscriptionCodesApi>['retrieveSubscriptionTotals']>
>;

const keyOf = ({ plan, details, amount }: Wish) =>
  JSON.stringify([plan.id, details.map(({ vehicleId }) => vehicleId), amount]);

/** Without an amount, what others pay for the same plan. */
export const fetchTotals = ({ plan, details, amount }: Wish) => {
  const userId = ApplicationManager.getInstance().getUser()?.id ?? null;
  const subscriber = new SubscriptionSubscriber().copyWith({ userId, currency: plan.currency, details });
  const api = ConnectionManager.getInstance(SubscriptionCodesApi);
  return api.retrieveSubscriptionTotals(userId, plan.id, subscriber, null, amount);
};

/**
 * What joining costs, as the server says. Whoever asks for the same again gets the answer that is there or on its way;
 * a question that has failed can be asked anew.
 */
export class EnrolmentPreview {
  private last: { key: string; answer: Promise<EnrolmentTotals> } | null = null;

  constructor(private readonly ask: (wish: Wish) => Promise<EnrolmentTotals> = fetchTotals) {}

  /** Answers null to whoever has been overtaken by another question. */
  async totalsOf(wish: Wish): Promise<EnrolmentTotals | null> {
    const key = keyOf(wish);
    if (this.last?.key !== key) this.last = { key, answer: this.ask(wish) };
    const { last } = this;
    try {
      const totals = await last.answer;
      return this.last === last ? totals : null;
    } catch (failure) {
      if (this.last !== last) return null;
      this.last = null;
      throw failure;
    }
  }
}
