import { ConnectionManager } from '@/api/ConnectionManager';
import { SubscriptionCodesApi } from '@/api/subscriptionCodes';
import TermsRow from '@/features/subscriptions/TermsRow';
import { getPrettySubscriptionFrequency } from '@/foundation/captions/subscriptionAttributes';
import { formatDateYear } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { joining } from '@/foundation/texts/joining';
import { textsOf } from '@/foundation/texts/Localization';
import { membership } from '@/foundation/texts/membership';
import type { Subscription, SubscriptionSerialized } from '@/models/subscriptions/Subscription';
import { type SubscriptionRecovery, SubscriptionRecoveryStatus } from '@/models/subscriptions/SubscriptionRecovery';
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

/** The memberships of a shop, for whoever wants to join or has been a member already. */
class SubscriptionEnrollView extends Overview<SubscriptionRecovery[], ScreenProps<Params>> {
  private plans: Subscription[] = (this.props.route.params?.subscriptionsSerialized ?? []).map(one =>
    one.deserialize(),
  );

  about() {
    return { name: 'SubscriptionEnrollView', title: texts.joining_title, testID: 'subscription-enroll' };
  }

  override componentDidMount() {
    super.componentDidMount();
    this.releases.add(this.props.navigation.addListener('focus', () => this.state.data && this.loadData(true)));
  }

  /** What she has asked for here and nobody has answered yet. */
  async fetch() {
    const api = ConnectionManager.getInstance(SubscriptionCodesApi);
    const asked = await api.retrieveCustomerSubscriptionRecovery(
      ApplicationManager.getInstance().getUser()?.id ?? null,
    );
    return asked.filter(
      ({ subscriptionId, status }) =>
        status === SubscriptionRecoveryStatus.REQUESTED && this.plans.some(({ id }) => id === subscriptionId),
    );
  }

  private open = (plan: Subscription) =>
    navigate(this.props.navigation, Screens.SUBSCRIPTION_SUBSCRIBE, { subscriptionSerialized: plan.getSerialized() });

  private handleOnPressRecover = () =>
    navigate(this.props.navigation, Screens.SUBSCRIPTION_RECOVERY_REQUEST, this.props.route.params);

  sections(asked: SubscriptionRecovery[]) {
    return [{ body: this.renderPlans() }, { body: this.renderBefore(asked) }];
  }

  private renderPlans() {
    return (
      <Section title={texts.membership_join}>
        {this.plans.map(plan => (
          <TermsRow
            key={plan.id}
            title={plan.name ?? ''}
            text={[plan.description, getPrettySubscriptionFrequency(plan.frequency)].filter(Boolean).join(' · ')}
            terms={formatAmount(plan.currency, plan.price)}
            onPress={() => this.open(plan)}
            testID="subscription-enroll-plan"
          />
        ))}
      </Section>
    );
  }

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
