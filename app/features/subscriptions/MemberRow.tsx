/*
 * Draws one membership as a list row in two layouts, and reports a press with the whole
 * membership. The left side with avatar, name and text is shared; the wide prop decides whether
 * amount and status stand at the end or spread over three columns, with the frequency and a date
 * from dateOf added. The same prop decides the size the row reports, so that size and the drawn
 * height have to change together.
 */
import { Text, View } from 'react-native';
import {
  getPrettySubscriptionFrequency,
  getSubscriptionStatusAttributes,
} from '@/foundation/captions/subscriptionAttributes';
import { formatDateYear } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { member } from '@/foundation/texts/member';
import type { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import { SubscriptionSubscriberStatus as Status } from '@/models/subscriptions/SubscriptionSubscriber';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import StatusBadge from '@/ui/parts/StatusBadge';
import { describeStatus } from './benefits';
import { getSubscriberDisplayIdentity } from './membershipHelpers';

const texts = textsOf(member);

interface MemberRowProps {
  subscriptionSubscriber: SubscriptionSubscriber;
  /** In place of the plan: the car that a choice is about. */
  text?: string;
  /** One line with columns, for sideways tablets. */
  wide?: boolean;
  onPress: (subscriptionSubscriber: SubscriptionSubscriber) => void;
  testID?: string;
}

/**
 * Both heights are used twice, in the styles and in getSize; a number written into one place alone
 * would make the reported size differ from the drawn one.
 */
const HEIGHT = 80;
const WIDE_HEIGHT = 76;

/**
 * The wide and person styles are laid over container and texts and replace just what they name. In
 * a wide row the person takes 1.4 of 4.4 shares, about 32% of the width left beside avatar, gaps
 * and padding, and the three columns take one share each.
 */
const styles = (colors: Palette) => ({
  container: { height: HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 24 },
  wide: { height: WIDE_HEIGHT },
  texts: { flex: 1, gap: 2 },
  person: { flex: 1.4 },
  column: { flex: 1, gap: 2 },
  title_text: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  amount_text: { fontFamily: FontFamily.medium, fontSize: 15, color: colors.primaryText },
  end: { alignItems: 'flex-end', gap: 6, maxWidth: '45%' },
});

/** When money comes next, since when it is owed, or when it is over. */
function dateOf(member: SubscriptionSubscriber): [label: string, date: string] | null {
  const { status, nextPaymentAt, endAt } = member;
  // An end date wins over the next payment, so a membership with both shows when it ends. Canceled
  // ones read as ended, others as still to end.
  if (endAt)
    return [status === Status.CANCELED ? texts.member_ended : texts.member_ends, formatDateYear(inShop(endAt))];
  if (!nextPaymentAt) return null;
  // One date serves two meanings: while money is owed, the next payment is the day since when it
  // is due.
  return [member.isOwed() ? texts.member_due_since : texts.member_next_payment, formatDateYear(inShop(nextPaymentAt))];
}

/** One member: who, of what, and how it stands. */
class MemberRow extends RowComponent<MemberRowProps> {
  getSize() {
    return this.props.wide ? WIDE_HEIGHT : HEIGHT;
  }

  override getKey() {
    const { subscriptionSubscriber, text } = this.props;
    // A choice by car shows one membership in several rows, so the id alone would repeat.
    // Membership 7 with the text "Gold · Van" gives "7 Gold · Van"; without a text the key is "7"
    // and a space.
    return `${subscriptionSubscriber.id} ${text ?? ''}`;
  }

  renderStatus() {
    const { subscriptionSubscriber: member } = this.props;
    // The colour follows from the status alone, while the words are made from the whole
    // membership.
    const { color } = getSubscriptionStatusAttributes(member.status);
    return <StatusBadge text={describeStatus(member)} color={color} />;
  }

  renderNarrow() {
    const { subscriptionSubscriber: member } = this.props;
    return (
      <View style={this.styles.end}>
        <Text style={this.styles.amount_text}>{member.getAmount()}</Text>
        {this.renderStatus()}
      </View>
    );
  }

  renderWide() {
    const { subscriptionSubscriber: member } = this.props;
    // Without a date both texts are empty, and the column stays so that the status keeps its
    // place.
    const [label, date] = dateOf(member) ?? ['', ''];
    return (
      <>
        <View style={this.styles.column}>
          <Text style={this.styles.amount_text}>{member.getAmount()}</Text>
          <Text style={this.styles.text}>{getPrettySubscriptionFrequency(member.subscription?.frequency)}</Text>
        </View>
        <View style={this.styles.column}>
          <Text style={this.styles.text}>{label}</Text>
          <Text style={this.styles.amount_text}>{date}</Text>
        </View>
        <View style={this.styles.column}>{this.renderStatus()}</View>
      </>
    );
  }

  override render() {
    // The name of the plan steps in when text is undefined; an empty string is shown as it is. The
    // default reads member, so member has to be unpacked before text.
    const { subscriptionSubscriber: member, text = member.subscription?.name, wide, onPress, testID } = this.props;
    const { name, image, initials } = getSubscriberDisplayIdentity(member);
    return (
      <Touchable
        style={[this.styles.container, wide && this.styles.wide]}
        onPress={() => onPress(member)}
        accessibilityLabel={name}
        testID={testID}
      >
        <AvatarComponent size={46} source={image ?? undefined} initials={initials ?? undefined} />
        <View style={[this.styles.texts, wide && this.styles.person]}>
          <Text style={this.styles.title_text} numberOfLines={1}>
            {name}
          </Text>
          <Text style={this.styles.text} numberOfLines={1}>
            {text}
          </Text>
        </View>
        {wide ? this.renderWide() : this.renderNarrow()}
      </Touchable>
    );
  }
}

export default withAppearance(MemberRow, styles);
