import { textsOf } from '@/foundation/texts/Localization';
import { member as memberTexts } from '@/foundation/texts/member';
import { plan as planTexts } from '@/foundation/texts/plan';
import { toAmount } from '@/models/amounts';
import type { SubscriptionItem } from '@/models/subscriptions/Subscription';
import {
  type SubscriptionSubscriber,
  SubscriptionSubscriberStatus,
} from '@/models/subscriptions/SubscriptionSubscriber';
import { isFree } from '@/models/subscriptions/terms';
import Section from '@/ui/parts/Section';
import { describeTerms, isBeyond } from './benefits';
import TermsRow from './TermsRow';

const texts = textsOf(memberTexts, planTexts);

function describeRest(item: SubscriptionItem, member: SubscriptionSubscriber) {
  const { items, maxUse } = member.subscription!;
  const { remainingPeriod, remainingToday, quantity } = item;
  // What is free counts for the plan as a whole as well.
  const limits = [quantity, isFree(item) ? maxUse : null].map(toAmount).filter(limit => limit > 0);
  const isOver = member.status === SubscriptionSubscriberStatus.CANCELED;
  // It gives nothing today while it pauses, is still to begin or has to be paid.
  const isForToday = !isOver && !member.isPaused() && !member.isOwed();
  return [
    isBeyond(item, items ?? []) && texts.plan_beyond,
    !isOver &&
      remainingPeriod !== null &&
      texts.formatString(texts.member_left_period, remainingPeriod, Math.min(...limits)),
    // All that is left may be had today.
    isForToday &&
      remainingToday !== null &&
      remainingToday !== remainingPeriod &&
      texts.formatString(texts.member_left_today, remainingToday),
  ]
    .filter(Boolean)
    .join(' · ');
}

/** What a membership gives, and how much of that is left. */
export function MemberBenefits({ member }: { member: SubscriptionSubscriber }) {
  const { subscription, currency } = member;
  if (!subscription?.items?.length) return null;
  return (
    <Section title={texts.plan_benefits}>
      {subscription.items.map(item => (
        <TermsRow
          key={item.id}
          title={item.item?.name ?? ''}
          text={describeRest(item, member)}
          terms={describeTerms(item, currency)}
          testID="subscription-subscriber-summary-benefit"
        />
      ))}
    </Section>
  );
}
