/*
 * Presents one sold plan with its price, benefits, specials, taxes and tags, and leads on to
 * changing it, enrolling somebody or seeing its members. The plan arrives serialized in the route
 * parameters; begin turns it into a model, and fetch takes the id out of that model to ask the
 * server for the record. The render methods are handed the plan as an argument, whereas about and
 * canAct read this.state.data and have to cope with its absence. The form and the enrolment screen
 * get the plan serialized again, while the member list gets its id alone.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { SubscriptionsApi } from '@/api/subscriptions';
import { describeCharge } from '@/features/taxes/describeTax';
import { getPrettySubscriptionFrequency } from '@/foundation/captions/subscriptionAttributes';
import type { EventAction } from '@/foundation/EventManager';
import { formatAmount } from '@/foundation/format/money';
import type { Owner } from '@/foundation/session';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { member } from '@/foundation/texts/member';
import { plan as planTexts } from '@/foundation/texts/plan';
import { tax } from '@/foundation/texts/tax';
import { toAmount } from '@/models/amounts';
import type { Subscription, SubscriptionSerialized } from '@/models/subscriptions/Subscription';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import FactRow from '@/ui/lists/FactRow';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';
import { describeSpecial, describeTerms } from './benefits';
import { PlanBenefits } from './PlanBenefits';
import TermsRow from './TermsRow';

const texts = textsOf(itemRecords, member, planTexts, tax);

interface Params {
  subscriptionSerialized: SubscriptionSerialized;
  /** What has just been done with it, if anything. */
  action?: EventAction;
}

/** One membership that is sold: what it costs and what it gives. */
class SubscriptionSummaryView extends RecordSummary<Subscription, ScreenProps<Params>> {
  about() {
    // The title is the general word for a membership as long as there is no record or the record
    // has no name.
    return {
      name: 'SubscriptionSummaryView',
      title: this.state.data?.name ?? texts.word_membership,
      testID: 'subscription-summary',
      event: 'SUBSCRIPTION_CHANGED',
      key: 'subscription',
    } as const;
  }

  /**
   * Gives null when the route has no parameters or no plan in them, so callers must be ready for a
   * missing plan.
   */
  protected override begin() {
    return this.props.route.params?.subscriptionSerialized?.deserialize() ?? null;
  }

  fetch({ userId, businessId }: Owner) {
    // The id comes from the route and not from the state, so a request does not depend on anything
    // having been loaded before. Without a plan in the route it is null.
    const id = this.begin()?.id ?? null;
    return ConnectionManager.getInstance(SubscriptionsApi).retrieveSubscription(userId, businessId, id);
  }

  protected override canAct() {
    // The comparison with false is deliberate in its effect: without a record the optional call
    // gives undefined, which is not false, so nobody can act yet. Writing !isSystem() with the
    // same optional chain would turn that undefined into true.
    return ApplicationManager.getInstance().hasProfessionalPermission() && this.state.data?.isSystem() === false;
  }

  protected override openForm(plan: Subscription) {
    navigate(this.props.navigation, Screens.SUBSCRIPTION_DETAIL, { subscriptionSerialized: plan.getSerialized() });
  }

  protected override floating(data: Subscription) {
    return {
      title: texts.member_new,
      icon: 'account-plus-outline',
      // The plan is serialized when the button is pressed, not when the button is described.
      onPress: () =>
        navigate(this.props.navigation, Screens.SUBSCRIPTION_OPERATOR_CREATE, {
          subscriptionSerialized: data.getSerialized(),
        }),
    };
  }

  /**
   * The price has its row even at zero, while the facts below it drop out when they have nothing
   * to say.
   */
  private renderFacts(plan: Subscription) {
    const { currency, price, groupPrice, frequency, trialDays, vehicleRequired } = plan;
    // The amount only decides whether there is a row; what is shown is the value itself. 14 trial
    // days give "14", while 0 or null gives null and thus no row.
    const count = (value: unknown) => (toAmount(value) > 0 ? String(value) : null);
    // The order here is the order on the screen. Each label also serves as the React key of its
    // row, so no two may be the same.
    const facts: [label: string, value: string | null][] = [
      [texts.plan_price_vehicle, toAmount(groupPrice) > 0 ? formatAmount(currency, groupPrice) : null],
      [texts.plan_frequency, getPrettySubscriptionFrequency(frequency)],
      [texts.plan_trial, count(trialDays)],
    ];
    // The row that leads to the members stays even when nobody pays yet; a count of 0 or null
    // merely takes away its subtitle.
    return (
      <Section>
        <FactRow
          label={texts.plan_price}
          value={formatAmount(currency, price)}
          strong
          testID="subscription-summary-price"
        />
        {facts.map(([label, value]) => value && <FactRow key={label} label={label} value={value} />)}
        {vehicleRequired && <OptionRowComponent icon="car-outline" title={texts.plan_vehicle} />}
        <OptionRowComponent
          icon="account-multiple-outline"
          title={texts.plan_members_see}
          subtitle={plan.payers ? texts.formatString(texts.plan_payers, plan.payers) : undefined}
          onPress={() =>
            navigate(this.props.navigation, Screens.SUBSCRIPTION_SUBSCRIBER_LIST, { subscriptionId: plan.id })
          }
          testID="subscription-summary-members"
        />
      </Section>
    );
  }

  /**
   * Taxes need both allowedTaxes and at least one entry: two taxes on a plan with allowedTaxes off
   * still show no section. Where the tax setting, the tag or a name is missing, the row stays with
   * an empty text instead of failing on the missing object.
   */
  sections(plan: Subscription) {
    const { currency, specials, subscriptionTaxes, subscriptionTagAssignations: tags, allowedTaxes } = plan;
    // Without rows this gives false, so that no title stands over an empty section. The double
    // negation matters for an empty list, since React draws nothing for false but would print a
    // bare 0.
    const section = (title: string, rows: React.ReactNode[] | undefined) =>
      !!rows?.length && <Section title={title}>{rows}</Section>;
    return [
      { side: true, body: this.renderFacts(plan) },
      { body: <PlanBenefits plan={plan} /> },
      {
        body: section(
          texts.plan_specials,
          specials?.map(special => (
            <TermsRow
              key={special.id}
              title={special.name ?? ''}
              text={describeSpecial(special)}
              terms={describeTerms(special, currency)}
              testID="subscription-summary-special"
            />
          )),
        ),
      },
      {
        side: true,
        body:
          allowedTaxes &&
          section(
            texts.tax_management_title,
            subscriptionTaxes?.map(({ taxId, taxSetting }) => (
              <FactRow
                key={taxId}
                label={taxSetting?.name ?? ''}
                value={taxSetting ? describeCharge(taxSetting) : ''}
              />
            )),
          ),
      },
      {
        side: true,
        body: section(
          texts.item_tag_title,
          tags?.map(({ tagId, tag }) => <OptionRowComponent key={tagId} icon="tag-outline" title={tag?.name ?? ''} />),
        ),
      },
    ];
  }
}

export default withAppearance(SubscriptionSummaryView);
