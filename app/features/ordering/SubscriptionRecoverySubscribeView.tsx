/*
 * Collects a request to take up an earlier membership: the plan, the reference it had, the cars
 * where the plan needs them, and a way to pay. Plan and reference live in the form's draft, while
 * cars and card are kept beside it as extra state. The chosen plan steers the rest, because fields
 * shows the vehicle and payment parts by it and problem holds the form back by it. save then joins
 * draft and extra state into one call.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { once } from '@/api/core/once';
import { SubscriptionCodesApi } from '@/api/subscriptionCodes';
import { joining } from '@/foundation/texts/joining';
import { textsOf } from '@/foundation/texts/Localization';
import type { PaymentMethod } from '@/models/payments/PaymentMethod';
import type { Subscription, SubscriptionSerialized } from '@/models/subscriptions/Subscription';
import { SubscriptionRecovery } from '@/models/subscriptions/SubscriptionRecovery';
import type { SubscriptionSubscriberDetail } from '@/models/subscriptions/SubscriptionSubscriber';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ChoiceField from '@/ui/controls/ChoiceField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Section from '@/ui/parts/Section';
import PaymentChoice from './PaymentChoice';
import VehicleChoice from './VehicleChoice';

const texts = textsOf(joining);

interface Params {
  subscriptionsSerialized: SubscriptionSerialized[];
}
interface Extra {
  details: SubscriptionSubscriberDetail[];
  /**
   * Null before a choice, and it may be null after one too, which is why isChosen is kept next to
   * it.
   */
  card: PaymentMethod | null;
  /** She has said how she pays. */
  isChosen: boolean;
}

/** Somebody who had a membership elsewhere asks the shop to take it up again here. */
class SubscriptionRecoverySubscribeView extends RecordForm<SubscriptionRecovery, ScreenProps<Params>, Extra> {
  /** The form begins before it has fields of its own. */
  private get plans(): Subscription[] {
    // Each read builds new objects, so two reads never give the same instance. Plans are therefore
    // compared by id, as planOf does.
    return (this.props.route.params?.subscriptionsSerialized ?? []).map(one => one.deserialize());
  }

  about() {
    return {
      name: 'SubscriptionRecoverySubscribeView',
      title: texts.joining_recover,
      testID: 'subscription-recovery-subscribe',
      save: texts.joining_recover_send,
    };
  }

  begin() {
    // A single plan is chosen for her at once. With two or more, or with none, the list taken
    // apart is empty, only falls back to null and the draft starts without a plan.
    const [only = null] = this.plans.length === 1 ? this.plans : [];
    return new SubscriptionRecovery().copyWith({ subscriptionId: only?.id ?? null });
  }

  protected override extra() {
    return { details: [], card: null, isChosen: false };
  }

  private planOf({ subscriptionId }: SubscriptionRecovery) {
    // Undefined as long as no plan is chosen; the callers then ask for no vehicle and show no
    // payment.
    return this.plans.find(({ id }) => id === subscriptionId);
  }

  protected override problem(draft: SubscriptionRecovery) {
    // A text means that something is still lacking, null that nothing is. A plan that needs a
    // vehicle gives the text while details is empty, and one entry is enough to clear it.
    return this.planOf(draft)?.vehicleRequired && !this.state.details.length ? texts.vehicle_required : null;
  }

  async save(_: unknown, { subscriptionId, reference }: SubscriptionRecovery) {
    // Cars and card are not part of the draft that save receives, so they are read from the state.
    // The card may be missing: its id then goes out as null.
    const { card, details } = this.state;
    const userId = ApplicationManager.getInstance().getUser()?.id ?? null;
    const client = ConnectionManager.getInstance(SubscriptionCodesApi);
    // The plan's id is part of the name, so requests for two different plans do not share one.
    const { answer } = await once(client, `recovery of membership ${subscriptionId}`, null, keyed =>
      keyed.createSubscriptionRecovery(userId, subscriptionId, card?.id ?? null, reference, details),
    );
    return answer;
  }

  fields() {
    const { draft, details, card, isChosen } = this.state;
    // Worked out from the draft on each render, so another choice of plan shows or hides the parts
    // below without any state of its own.
    const plan = this.planOf(draft);
    return (
      <>
        <Section fields>
          <ChoiceField
            {...this.bindValue('subscriptionId')}
            placeholder={texts.joining_recover_plan}
            options={this.plans.map(({ id, name }) => ({ value: id, title: name ?? '' }))}
            required
          />
          <TextInputComponent
            {...this.bind('reference')}
            placeholder={texts.joining_recover_reference}
            autoCapitalize="characters"
            autoCorrect={false}
            required
          />
        </Section>
        {plan?.vehicleRequired === true && (
          <VehicleChoice
            details={details}
            navigation={this.props.navigation}
            onChange={chosen => this.setState({ details: chosen })}
            testID="subscription-recovery-subscribe-vehicle"
          />
        )}
        {plan && (
          <PaymentChoice
            businessId={plan.businessId}
            userId={plan.userId}
            currency={plan.currency}
            card={card}
            isChosen={isChosen}
            note={texts.joining_card}
            navigation={this.props.navigation}
            onChange={(_, chosen) => this.setState({ card: chosen, isChosen: true })}
            testID="subscription-recovery-subscribe-payment"
          />
        )}
      </>
    );
  }
}

export default withAppearance(SubscriptionRecoverySubscribeView);
