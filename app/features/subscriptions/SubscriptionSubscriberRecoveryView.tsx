/*
 * Answers a request to carry on a membership from elsewhere, either by approving it with a price
 * and a first payment day or by declining it. fetch() loads the request and, while it is open,
 * looks up a price to propose. save() creates the membership and keeps it in joined, which
 * announce() and leave() read afterwards. After a decline joined is still null, so nothing is
 * announced and the screen just goes back.
 */
import { addMonths } from 'date-fns/addMonths';
import type { ReactNode } from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { once } from '@/api/core/once';
import { SubscriptionCodesApi } from '@/api/subscriptionCodes';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import { formatDateYear } from '@/foundation/format/dates';
import { inShop, momentInShop, todayInShop } from '@/foundation/format/shopDays';
import { error } from '@/foundation/logs/errors';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { member } from '@/foundation/texts/member';
import { subscriptions } from '@/foundation/texts/subscriptions';
import {
  SubscriptionRecoveryStatus as Status,
  SubscriptionRecovery,
} from '@/models/subscriptions/SubscriptionRecovery';
import {
  type SubscriptionSubscriber,
  SubscriptionSubscriberDetail,
} from '@/models/subscriptions/SubscriptionSubscriber';
import { replace } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import AmountField from '@/ui/controls/AmountField';
import DateField from '@/ui/controls/DateField';
import FactRow from '@/ui/lists/FactRow';
import Section from '@/ui/parts/Section';
import { fetchTotals } from './enrolmentPreview';
import { VehicleFacts } from './VehicleFacts';

const texts = textsOf(subscriptions, member);

/**
 * These terms belong to the membership to be created, not to the recovery record. They therefore
 * sit beside the draft in state, and their fields set value and onChange by hand.
 */
interface Extra {
  amount: number | null;
  /** The day in the shop. */
  nextPaymentAt: Date | null;
}

/** Decides whether somebody goes on here with a membership from elsewhere, for how much and from when on. */
class SubscriptionSubscriberRecoveryView extends RecordForm<
  SubscriptionRecovery,
  ScreenProps<{ subscriptionRecoveryId: number }>,
  Extra
> {
  /**
   * Filled only by save(). Being null tells announce() and leave() that no membership came out of
   * this screen.
   */
  private joined: SubscriptionSubscriber | null = null;

  about() {
    return {
      name: 'SubscriptionSubscriberRecoveryView',
      title: texts.subscriptions_recovery,
      testID: 'subscription-recovery',
      save: texts.subscriptions_recovery_approve,
    };
  }

  /**
   * An empty record to start from; fetch() brings the real one by the id in the route.
   */
  begin() {
    return new SubscriptionRecovery();
  }
  protected override extra(): Extra {
    // The first payment is proposed one month from today in the shop. addMonths keeps within a
    // shorter month: 31 January leads to the last day of February.
    return { amount: null, nextPaymentAt: addMonths(todayInShop(), 1) };
  }

  private get api() {
    return ConnectionManager.getInstance(SubscriptionCodesApi);
  }

  protected override async fetch({ userId, businessId }: Owner) {
    const { subscriptionRecoveryId } = this.props.route.params!;
    const recovery = await this.api.retrieveSubscriptionRecovery(userId, businessId, subscriptionRecoveryId);
    // The price is awaited before the record is returned, so the form gets both together.
    // findPrice() turns a failed lookup into null, so a missing price does not keep the request
    // from opening.
    this.setState({ amount: await this.findPrice(recovery) });
    return recovery;
  }

  /** What others pay for as many cars, taxes included. Without an answer somebody types it. */
  private async findPrice({ subscription: plan, userVehicles, status }: SubscriptionRecovery) {
    // An answered request shows no terms, so there is no price to look up; without a plan there is
    // nothing to price.
    if (!plan || status !== Status.REQUESTED) return null;
    // Vehicles count only where the plan requires them. Two cars with ids 7 and 9 give two
    // details, one for each; a plan without that requirement is priced with an empty list.
    const cars = plan.vehicleRequired ? (userVehicles ?? []) : [];
    const details = cars.map(({ id }) => new SubscriptionSubscriberDetail().copyWith({ vehicleId: id }));
    try {
      // The await has to stand inside the try: a returned promise would fail outside it and skip
      // the catch.
      return (await fetchTotals({ plan, details, amount: null })).total;
    } catch (failure) {
      error('SubscriptionSubscriberRecoveryView/findPrice', failure);
      // Null leaves the amount field empty, ready for typing.
      return null;
    }
  }

  /** What was answered stays answered. */
  protected override canSave() {
    // fields() asks the same question to decide whether the terms are shown, so a request that was
    // answered, or a user without the permission, sees the facts alone.
    return ApplicationManager.getInstance().hasProfessionalPermission() && this.record.status === Status.REQUESTED;
  }

  async save({ userId, businessId }: Owner, draft: SubscriptionRecovery) {
    const { amount, nextPaymentAt } = this.state;
    // The key carries the id of the request: each attempt at request 42 goes under "membership
    // recovery 42", while request 43 has its own. The chosen day is turned into a moment in the
    // shop before it is sent.
    const { answer } = await once(this.api, `membership recovery ${draft.id}`, null, client =>
      client.createSubscriptionFromRecovery(userId, businessId, draft.id, amount ?? 0, momentInShop(nextPaymentAt!)),
    );
    // Must be set before save() returns, because announcing and leaving depend on it.
    this.joined = answer;
    // The answer is the new membership, not the request, so the approved status is put on a copy
    // here. With it canSave() turns false.
    return draft.copyWith({ status: Status.APPROVED });
  }

  /**
   * Declining takes the place of deleting in this form: handleOnPressDelete leads here, and the
   * two methods below supply its wording.
   */
  protected override remove({ userId, businessId }: Owner, { id }: SubscriptionRecovery) {
    return this.api.declineSubscriptionRecovery(userId, businessId, id);
  }
  protected override removeTitle() {
    return texts.subscriptions_recovery_decline;
  }
  protected override removeQuestion() {
    return texts.subscriptions_recovery_decline_question;
  }

  /**
   * What is announced is the created membership, under the event the member list also names in its
   * about(). The recovery itself is not part of the payload.
   */
  protected override announce() {
    if (!this.joined) return;
    const payload = { action: EventAction.CREATE, subscriptionSubscriber: this.joined };
    EventManager.getInstance().dispatchEvent(EventType.SUBSCRIPTION_SUBSCRIBER_CHANGED, payload);
  }

  protected override leave() {
    const { navigation } = this.props;
    // After an approval the new member's summary takes the place of this screen, so going back
    // does not lead to a request that is already answered.
    if (!this.joined) navigation.goBack();
    else
      void replace(navigation, Screens.SUBSCRIPTION_SUBSCRIBER_SUMMARY, {
        subscriptionSubscriberSerialized: this.joined.getSerialized(),
      });
  }

  /** Both answers are at hand. */
  protected override around(fields: ReactNode, buttons: ReactNode) {
    const { save, testID } = this.about();
    // The buttons handed in are not drawn; their presence only decides whether the bar with the
    // two answers appears.
    return (
      <>
        {fields}
        {buttons && (
          <ActionBar
            main={{ title: save, onPress: this.handleOnPressContinue, testID: `${testID}-save` }}
            other={{
              title: texts.subscriptions_recovery_decline,
              onPress: this.handleOnPressDelete,
              testID: `${testID}-decline`,
            }}
          />
        )}
      </>
    );
  }
  protected override menu() {
    // Empty, because declining already has its button in the bar.
    return [];
  }

  fields() {
    const { user, subscription, reference, createdAt, userVehicles } = this.state.draft;
    // Pairs without a value are left out below, so a request without a reference simply has one
    // row less. The creation date is shown as the day it was in the shop.
    const facts: [label: string, value: string | null | undefined][] = [
      [texts.word_customer, user?.getFullName()],
      [texts.word_membership, subscription?.name],
      [texts.subscriptions_recovery_reference, reference],
      [texts.subscriptions_recovery_date, formatDateYear(inShop(createdAt))],
    ];
    // Once this is false the price and date inputs disappear, while facts and vehicles stay. The
    // date input starts at today in the shop, so a past day cannot be picked there.
    const isOpen = this.canSave();
    return (
      <>
        <Section>
          {facts.map(([label, value]) => !!value && <FactRow key={label} label={label} value={value} />)}
        </Section>
        <VehicleFacts vehicles={userVehicles ?? []} />
        {isOpen && (
          <Section title={texts.subscriptions_recovery_terms} fields>
            <AmountField
              {...this.register('amount')}
              value={this.state.amount}
              onChange={amount => this.setState({ amount })}
              placeholder={texts.member_price}
              required
            />
            <DateField
              {...this.register('nextPaymentAt')}
              value={this.state.nextPaymentAt}
              onChange={nextPaymentAt => this.setState({ nextPaymentAt })}
              placeholder={texts.member_next_payment}
              minDate={todayInShop()}
              required
            />
          </Section>
        )}
      </>
    );
  }
}

export default withAppearance(SubscriptionSubscriberRecoveryView);
