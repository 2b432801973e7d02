/*
 * Lists the pending requests to take up a membership again, each as a row with the person's name,
 * the plan and the day of the request in the shop. Pressing a row opens the page for that request
 * by its id. The list itself answers nothing, and it loads afresh when the screen gets the focus
 * again.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { SubscriptionCodesApi } from '@/api/subscriptionCodes';
import { formatDateYear } from '@/foundation/format/dates';
import { getInitialsFromName } from '@/foundation/format/names';
import { inShop } from '@/foundation/format/shopDays';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { subscriptions } from '@/foundation/texts/subscriptions';
import type { SubscriptionRecovery } from '@/models/subscriptions/SubscriptionRecovery';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import PersonRow from '@/ui/lists/PersonRow';

const texts = textsOf(subscriptions);

/** Who had a membership elsewhere and asks to go on with it here. */
class SubscriptionRecoveryManagerView extends RecordList<SubscriptionRecovery> {
  about() {
    return {
      name: 'SubscriptionRecoveryManagerView',
      title: texts.subscriptions_recoveries,
      testID: 'subscription-recoveries',
      empty: texts.subscriptions_recoveries_empty,
      emptyText: texts.subscriptions_recoveries_text,
      icon: 'account-convert-outline',
    };
  }

  /**
   * The focus handler does nothing until pages.items is set, so the focus on first opening does
   * not add a refresh to the first load. Coming back to a loaded list refreshes it.
   */
  override componentDidMount() {
    super.componentDidMount();
    // Whoever was answered is no longer here.
    this.releases.add(this.props.navigation.addListener('focus', () => this.pages.items && this.pages.load('refresh')));
  }

  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(SubscriptionCodesApi).retrievePendingSubscriptionRecovery(userId, businessId);
  }

  protected override canAdd() {
    return false;
  }

  row(recovery: SubscriptionRecovery) {
    const { id, user, subscription, createdAt } = recovery;
    // A request without a user still gets a row, with an empty name. A missing plan name is
    // filtered out below, so that no lone dot stands before the date.
    const name = user?.getFullName() ?? '';
    return new PersonRow({
      id,
      name,
      text: [subscription?.name, formatDateYear(inShop(createdAt))].filter(Boolean).join(' · '),
      initials: getInitialsFromName(name),
      onPress: () => this.open(recovery),
      testID: `subscription-recoveries-item-${id}`,
    });
  }

  /**
   * Null is accepted, but opens nothing.
   */
  open(recovery: SubscriptionRecovery | null) {
    if (recovery)
      navigate(this.props.navigation, Screens.SUBSCRIPTION_SUBSCRIBER_RECOVERY, {
        subscriptionRecoveryId: recovery.id!,
      });
  }
}

export default withAppearance(SubscriptionRecoveryManagerView);
