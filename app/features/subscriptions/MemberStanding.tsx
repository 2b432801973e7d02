/*
 * Sums up one membership in a section: price and frequency, status, description, then a list of
 * dates and uses. The list is built in full first, with null for what does not apply, and the rows
 * without a value are dropped while drawing. It keeps no state and works from the member in its
 * props alone.
 */
import { Text } from 'react-native';
import {
  getPrettySubscriptionFrequency,
  getSubscriptionStatusAttributes,
} from '@/foundation/captions/subscriptionAttributes';
import { formatDateYear } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { member as memberTexts } from '@/foundation/texts/member';
import { toAmount } from '@/models/amounts';
import {
  SubscriptionSubscriberStatus as Status,
  type SubscriptionSubscriber,
} from '@/models/subscriptions/SubscriptionSubscriber';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import FactRow from '@/ui/lists/FactRow';
import Section from '@/ui/parts/Section';
import StatusBadge from '@/ui/parts/StatusBadge';
import { describeStatus } from './benefits';

const texts = textsOf(memberTexts);

const styles = (colors: Palette) => ({
  description: {
    paddingHorizontal: 24,
    paddingVertical: 14,
    fontFamily: FontFamily.regular,
    fontSize: 15,
    color: colors.secondaryText,
  },
});

/** What a membership costs, whether it is paid, and how much it was used. */
class MemberStanding extends BasePureComponent<{ member: SubscriptionSubscriber }> {
  override render() {
    const { member } = this.props;
    const { status, subscription, startAt, nextPaymentAt, endAt, usedPeriod, usedToday } = member;
    const { color } = getSubscriptionStatusAttributes(status);
    // A membership without its plan leaves these three undefined instead of failing here.
    const { maxUse, maxDailyUse, frequency } = subscription ?? {};
    // Gives null unless the limit is above zero, which hides the row. With a limit of 10, a count
    // of 3 reads "3 / 10" and a count of 0 reads "0 / 10"; a count of null, where the use is not
    // known, leaves "10".
    const used = (count: number | null, most: unknown) =>
      toAmount(most) > 0 ? (count === null ? String(most) : `${count} / ${most}`) : null;
    // The order here is the order on the screen. The next payment needs the active status, the due
    // date needs money owed, and both read nextPaymentAt. The start is left out while the
    // membership is still to begin.
    const facts: [label: string, value: string | null][] = [
      [
        texts.member_next_payment,
        status === Status.ACTIVE && nextPaymentAt ? formatDateYear(inShop(nextPaymentAt)) : null,
      ],
      [texts.member_due_since, member.isOwed() ? formatDateYear(inShop(nextPaymentAt)) : null],
      [status === Status.CANCELED ? texts.member_ended : texts.member_ends, endAt && formatDateYear(inShop(endAt))],
      [texts.member_since, startAt && !member.isToCome() ? formatDateYear(inShop(startAt)) : null],
      [texts.member_used, used(usedPeriod, maxUse)],
      [texts.member_used_today, used(usedToday, maxDailyUse)],
    ];
    // The labels serve as keys of the rows, so two facts with a value must not share a label.
    return (
      <Section>
        <FactRow
          label={getPrettySubscriptionFrequency(frequency)}
          value={member.getAmount()}
          strong
          testID="subscription-subscriber-summary-amount"
        />
        <StatusBadge
          text={describeStatus(member)}
          color={color}
          style={{ paddingHorizontal: 24, paddingVertical: 14 }}
        />
        {!!subscription?.description && <Text style={this.styles.description}>{subscription.description}</Text>}
        {facts.map(([label, value]) => value && <FactRow key={label} label={label} value={value} />)}
      </Section>
    );
  }
}

export default withAppearance(MemberStanding, styles);
