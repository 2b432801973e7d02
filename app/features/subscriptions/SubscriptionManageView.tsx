/*
 * Lists the plans that a business sells and leads to the screens around them. A press on a row
 * opens the plan's summary, while adding first prepares a plan with the usual taxes in beginPlan()
 * and then opens it in the form. The menu and the extra button lead on to the activity and the
 * members.
 */
import { Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { SubscriptionsApi } from '@/api/subscriptions';
import { readUsualTaxes } from '@/features/catalog/itemTypes';
import { getPrettySubscriptionFrequency } from '@/foundation/captions/subscriptionAttributes';
import { formatAmount } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { member } from '@/foundation/texts/member';
import { plan as planTexts } from '@/foundation/texts/plan';
import { subscriptions } from '@/foundation/texts/subscriptions';
import { Subscription, SubscriptionTax } from '@/models/subscriptions/Subscription';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import IconButton from '@/ui/controls/IconButton';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';

const texts = textsOf(member, planTexts, subscriptions);

/**
 * Used both for the drawn height of a row and for the size it reports in getSize(). The two must
 * agree, or the list would reckon with another height than the one on screen.
 */
const HEIGHT = 100;

const styles = (colors: Palette) => ({
  container: { height: HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24 },
  texts: { flex: 1, gap: 4 },
  title_text: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  price: { alignItems: 'flex-end', gap: 4 },
  amount_text: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
});

/** A new one is taxed as what the shop sells is. */
async function beginPlan() {
  // Read anew for each plan that is added, so a change in the usual taxes shows in the next one.
  const taxes = await readUsualTaxes();
  // With two usual taxes the plan starts with allowedTaxes true and two links. With none it starts
  // false with an empty list, and the form then shows only the switch. The links are new ones that
  // take over just the id and the setting, so they carry nothing else from where they were read.
  return new Subscription().copyWith({
    allowedTaxes: taxes.length > 0,
    subscriptionTaxes: taxes.map(({ taxId, taxSetting }) => new SubscriptionTax().copyWith({ taxId, taxSetting })),
  });
}

interface PlanRowProps {
  subscription: Subscription;
  onPress: (subscription: Subscription) => void;
  testID?: string;
}

/** A membership that is sold, with its price. */
class PlanRow extends RowComponent<PlanRowProps> {
  getSize() {
    return HEIGHT;
  }

  /**
   * The row has a fixed height, so the name is held to one line and the description to two; longer
   * texts are cut off instead of pushing the row open. An empty description takes no line at all.
   */
  override render() {
    const { subscription, onPress, testID } = this.props;
    const { name, description, price, currency, frequency } = subscription;
    return (
      <Touchable style={this.styles.container} onPress={() => onPress(subscription)} testID={testID}>
        <View style={this.styles.texts}>
          <Text style={this.styles.title_text} numberOfLines={1}>
            {name}
          </Text>
          {!!description && (
            <Text style={this.styles.text} numberOfLines={2}>
              {description}
            </Text>
          )}
        </View>
        <View style={this.styles.price}>
          <Text style={this.styles.amount_text}>{formatAmount(currency, price)}</Text>
          <Text style={this.styles.text}>{getPrettySubscriptionFrequency(frequency)}</Text>
        </View>
      </Touchable>
    );
  }
}

/**
 * Brings the styles to PlanRow. row() has to construct this class and not PlanRow itself, which
 * would come without them.
 */
const SubscriptionSimpleComponent = withAppearance(PlanRow, styles);

/** The memberships that the business sells. */
class SubscriptionManageView extends RecordList<Subscription> {
  about() {
    return {
      name: 'SubscriptionManagerView',
      title: texts.subscriptions_title,
      testID: 'subscription-management',
      empty: texts.plan_empty,
      emptyText: texts.plan_empty_text,
      icon: 'book-account-outline',
      add: texts.plan_new,
      event: 'SUBSCRIPTION_CHANGED',
      key: 'subscription',
    } as const;
  }

  /**
   * Takes no range, unlike the paged activity list: the plans are asked for in one call.
   */
  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(SubscriptionsApi).retrieveSubscriptions(userId, businessId);
  }

  row(subscription: Subscription) {
    return new SubscriptionSimpleComponent({
      subscription,
      onPress: this.press,
      testID: 'subscription-management-plan',
    });
  }

  /**
   * Called with a plan to look at it, or with null to add one.
   */
  open(subscription: Subscription | null) {
    const { navigation } = this.props;
    if (subscription)
      return navigate(navigation, Screens.SUBSCRIPTION_SUMMARY, {
        subscriptionSerialized: subscription.getSerialized(),
      });
    // The form opens only once beginPlan() has read the taxes, since its result is what the
    // callback receives. The plan has no id, which is how the form knows that it is new.
    return this.act('SubscriptionManageView/open', beginPlan, plan =>
      navigate(navigation, Screens.SUBSCRIPTION_DETAIL, { subscriptionSerialized: plan.getSerialized() }),
    );
  }

  /**
   * The form asks for the same permission before it lets a plan be saved, so nobody is offered a
   * form here that they could not finish.
   */
  protected override canAdd() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  protected override menu() {
    return [
      {
        title: texts.member_activity,
        icon: 'history',
        // The empty params matter: without a requestCustomerId the activity list covers all
        // members and shows the figures on top.
        onPress: () => navigate(this.props.navigation, Screens.SUBSCRIPTION_ACTIVITY_LIST, {}),
      },
    ];
  }

  protected override buttons() {
    return (
      <IconButton
        icon="account-multiple-outline"
        label={texts.plan_members}
        onPress={() => navigate(this.props.navigation, Screens.SUBSCRIPTION_SUBSCRIBER_LIST)}
        testID="subscription-management-members"
      />
    );
  }
}

export default withAppearance(SubscriptionManageView);
