import { textsOf } from '@/foundation/texts/Localization';
import { member as memberTexts } from '@/foundation/texts/member';
import { plan as planTexts } from '@/foundation/texts/plan';
import { toAmount } from '@/models/amounts';
import type { Subscription, SubscriptionItem } from '@/models/subscriptions/Subscription';
import type { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import { isFree } from '@/models/subscriptions/terms';
import Section from '@/ui/parts/Section';
import { describeTerms, isBeyond } from './benefits';
import TermsRow from './TermsRow';

const texts = textsOf(memberTexts, planTexts);

function describeRest(item: SubscriptionItem, { items, maxUse }: Subscription) {
  const { remainingPeriod, remainingToday, quantity } = item;
  // What is free counts for the plan as a whole as well.
  const limits = [quantity, isFree(item) ? maxUse : null].map(toAmount).filter(limit => limit > 0);
  return [
    isBeyond(item, items ?? []) && texts.plan_beyond,
    remainingPeriod !== null && texts.formatString(texts.member_left_period, remainingPeriod, Math.min(...limits)),
    // All that is left may be had today.
    remainingToday !== null &&
      remainingToday !== remainingPeriod &&
      texts.formatString(texts.member_left_today, remainingToday),
  ]
    .filter(Boolean)
    .join(' · ');
}

/** What a membership gives, and how much of that is left. */
export function MemberBenefits({ member: { subscription, currency } }: { member: SubscriptionSubscriber }) {
  if (!subscription?.items?.length) return null;
  return (
    <Section title={texts.plan_benefits}>
      {subscription.items.map(item => (
        <TermsRow
          key={item.id}
          title={item.item?.name ?? ''}
          text={describeRest(item, subscription)}
          terms={describeTerms(item, currency)}
          testID="subscription-subscriber-summary-benefit"
        />
      ))}
    </Section>
  );
}
