/*
 * Edits the price and the next payment date of one member, starting from the serialized record in
 * the route. The draft in state takes what is typed, while this.record stays as the starting point
 * to compare with. save() holds the two against each other and sends null for whatever is the
 * same. The member's vehicles are shown below the inputs and cannot be changed here.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { SubscriptionCodesApi } from '@/api/subscriptionCodes';
import { dayDifference } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { member } from '@/foundation/texts/member';
import type {
  SubscriptionSubscriber,
  SubscriptionSubscriberSerialized,
} from '@/models/subscriptions/SubscriptionSubscriber';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import DateField from '@/ui/controls/DateField';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import { getSubscriberDisplayIdentity } from './membershipHelpers';
import { VehicleFacts } from './VehicleFacts';

const texts = textsOf(member);

interface Params {
  subscriptionSubscriberSerialized: SubscriptionSubscriberSerialized;
}

/** What a member pays, and when next. */
class SubscriptionSubscriberEditView extends RecordForm<SubscriptionSubscriber, ScreenProps<Params>> {
  about() {
    return {
      name: 'SubscriptionSubscriberEditView',
      title: getSubscriberDisplayIdentity(this.record).name,
      testID: 'subscription-subscriber-edit',
      event: 'SUBSCRIPTION_SUBSCRIBER_CHANGED',
      key: 'subscriptionSubscriber',
    } as const;
  }

  /**
   * The route must carry the member: the form starts from that copy and fetches nothing itself.
   */
  begin() {
    return this.props.route.params!.subscriptionSubscriberSerialized.deserialize();
  }

  /** What was not touched is not sent: it may have moved on meanwhile. */
  save({ userId, businessId }: Owner, { id, amount, nextPaymentAt }: SubscriptionSubscriber) {
    // Both dates are compared as days in the shop, so another time on the same day counts as
    // untouched. Moving 10 May to 11 May is a difference other than 0, and the new date is sent.
    const isSameDay = dayDifference(inShop(nextPaymentAt), inShop(this.record.nextPaymentAt)) === 0;
    // this.record must still hold the values from before editing. With a price of 20 left at 20
    // the amount goes out as null; typed over with 25 it goes out as 25.
    return ConnectionManager.getInstance(SubscriptionCodesApi).updateSubscriptionSubscriber(
      userId,
      businessId,
      id,
      amount === this.record.amount ? null : amount,
      isSameDay ? null : nextPaymentAt,
      null,
    );
  }

  fields() {
    const { draft } = this.state;
    return (
      <>
        <Section fields>
          <Pair>
            <AmountField
              {...this.bindValue('amount')}
              currency={draft.currency}
              placeholder={texts.member_price}
              required
            />
            <DateField {...this.bindDay('nextPaymentAt')} placeholder={texts.member_next_payment} required />
          </Pair>
        </Section>
        <VehicleFacts vehicles={draft.getVehicles()} />
      </>
    );
  }
}

export default withAppearance(SubscriptionSubscriberEditView);
