/*
 * Lists a shop's memberships as rows with their price, and beneath them the requests to take up an
 * earlier membership that still wait for an answer. The plans come in serialized form with the
 * route, while fetch asks the server what the customer has requested and what she holds. sections
 * takes that result and hands each half to its own render method. A press on a plan leads to the
 * screen for joining or, if she holds it, to her own membership; the last row leads to the request
 * form.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { SubscriptionCodesApi } from '@/api/subscriptionCodes';
import { SubscriptionsApi } from '@/api/subscriptions';
import TermsRow from '@/features/subscriptions/TermsRow';
import { getPrettySubscriptionFrequency } from '@/foundation/captions/subscriptionAttributes';
import { formatDateYear } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { joining } from '@/foundation/texts/joining';
import { textsOf } from '@/foundation/texts/Localization';
import { membership } from '@/foundation/texts/membership';
import type { Subscription, SubscriptionSerialized } from '@/models/subscriptions/Subscription';
import { type SubscriptionRecovery, SubscriptionRecoveryStatus } from '@/models/subscriptions/SubscriptionRecovery';
import { HELD_STATUSES, type SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(joining, membership);

interface Params {
  /** Those that the shop sells. */
  subscriptionsSerialized: SubscriptionSerialized[];
}

interface Own {
  /** What she has asked for here and nobody has answered yet. */
  asked: SubscriptionRecovery[];
  /**
   * Her memberships in one of HELD_STATUSES. fetch does not narrow them to the plans shown here;
   * the match by plan id happens in renderPlan.
   */
  held: SubscriptionSubscriber[];
}

/** The memberships of a shop, for whoever wants to join or has been a member already. */
class SubscriptionEnrollView extends Overview<Own, ScreenProps<Params>> {
  /**
   * Deserialized once per mounted view, since the list arrives with the route and is not fetched.
   * Without params it is empty: the first section then has no rows and fetch keeps no requests.
   */
  private plans: Subscription[] = (this.props.route.params?.subscriptionsSerialized ?? []).map(one =>
    one.deserialize(),
  );

  about() {
    return { name: 'SubscriptionEnrollView', title: texts.joining_title, testID: 'subscription-enroll' };
  }

  override componentDidMount() {
    super.componentDidMount();
    // Joining or sending a request on a later screen changes what belongs here, so a return to
    // this one loads again. Without data there is nothing to renew yet, and the focus is passed
    // over.
    this.releases.add(this.props.navigation.addListener('focus', () => this.state.data && this.loadData(true)));
  }

  async fetch() {
    const userId = ApplicationManager.getInstance().getUser()?.id ?? null;
    const [recoveries, held] = await Promise.all([
      ConnectionManager.getInstance(SubscriptionCodesApi).retrieveCustomerSubscriptionRecovery(userId),
      ConnectionManager.getInstance(SubscriptionsApi).retrieveUserSubscribed(userId, HELD_STATUSES),
    ]);
    // Requests with another status and those for plans that are not listed here are left out. With
    // plans 4 and 7, a REQUESTED one for 7 stays and a REQUESTED one for 9 goes.
    const asked = recoveries.filter(
      ({ subscriptionId, status }) =>
        status === SubscriptionRecoveryStatus.REQUESTED && this.plans.some(({ id }) => id === subscriptionId),
    );
    return { asked, held };
  }

  /** Nobody joins twice: a member comes to what she has. */
  private open(plan: Subscription, own?: SubscriptionSubscriber) {
    const { navigation } = this.props;
    if (!own)
      return navigate(navigation, Screens.SUBSCRIPTION_SUBSCRIBE, { subscriptionSerialized: plan.getSerialized() });
    return navigate(navigation, Screens.CUSTOMER_MEMBERSHIP, { subscriptionSubscriberSerialized: own.getSerialized() });
  }

  /**
   * Hands on the very params this view was opened with, so both screens work from the same plans.
   */
  private handleOnPressRecover = () =>
    navigate(this.props.navigation, Screens.SUBSCRIPTION_RECOVERY_REQUEST, this.props.route.params);

  sections({ asked, held }: Own) {
    return [{ body: this.renderPlans(held) }, { body: this.renderBefore(asked) }];
  }

  private renderPlans(held: SubscriptionSubscriber[]) {
    return <Section title={texts.membership_join}>{this.plans.map(plan => this.renderPlan(plan, held))}</Section>;
  }

  private renderPlan(plan: Subscription, held: SubscriptionSubscriber[]) {
    const own = held.find(({ subscription }) => subscription?.id === plan.id);
    // An empty description counts as none, hence || and not ??. A plan without one that holds the
    // items Wash and Wax reads "Wash, Wax", then the dot and the frequency; an empty part drops
    // out together with its dot.
    const gives = plan.description || plan.items?.map(({ item }) => item?.name).join(', ');
    const terms = [gives, getPrettySubscriptionFrequency(plan.frequency)].filter(Boolean).join(' · ');
    return (
      <TermsRow
        key={plan.id}
        title={plan.name ?? ''}
        text={own ? texts.joining_held : terms}
        terms={formatAmount(plan.currency, plan.price)}
        onPress={() => this.open(plan, own)}
        testID="subscription-enroll-plan"
      />
    );
  }

  /**
   * The row for a new request stands below the waiting ones and is there even when asked is empty.
   */
  private renderBefore(asked: SubscriptionRecovery[]) {
    return (
      <Section title={texts.joining_before}>
        {asked.map(({ id, subscription, reference, createdAt }) => (
          <OptionRowComponent
            key={id}
            icon="clock-outline"
            title={subscription?.name ?? ''}
            subtitle={[texts.joining_recover_waiting, reference, formatDateYear(createdAt)].filter(Boolean).join(' · ')}
            testID="subscription-enroll-asked"
          />
        ))}
        <OptionRowComponent
          icon="account-convert-outline"
          title={texts.joining_recover}
          subtitle={texts.joining_recover_text}
          onPress={this.handleOnPressRecover}
          testID="subscription-enroll-recover"
        />
      </Section>
    );
  }
}

export default withAppearance(SubscriptionEnrollView);
