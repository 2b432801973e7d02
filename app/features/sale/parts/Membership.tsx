import { ConnectionManager } from '@/api/ConnectionManager';
import { SubscriptionsApi } from '@/api/subscriptions';
import { OrderFlow, OrderManager } from '@/features/draft/OrderManager';
import { describeAtSale } from '@/features/subscriptions/benefits';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { error } from '@/foundation/logs/errors';
import { hasReference } from '@/foundation/logs/ServerError';
import { session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { sale } from '@/foundation/texts/sales/sale';
import { UserVehicle } from '@/models/customers/UserVehicle';
import type { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import { navigate, push } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { findMembership } from '../sellTo';
import SaleEntryComponent from './SaleEntryComponent';
import { type SaleAction, SalePart, type SalePartProps } from './SalePart';

const texts = textsOf(sale);

const isPaidMeanwhile = (failure: unknown) => hasReference(failure, ErrorReferences.SUBSCRIPTION_SUBSCRIBER_PAID);

/** The membership that the sale is priced by. */
export class Membership extends SalePart {
  static override readonly isAboveLines = true;

  override componentDidMount() {
    this.releases.add(this.props.till.props.navigation.addListener('focus', this.loadMembershipAllowances));
    this.find();
  }

  override componentDidUpdate({ totals: before }: SalePartProps) {
    const { totals, order } = this.props;
    // Another till has just taken the payment that this sale wants to take.
    if (totals.failure !== before.failure && isPaidMeanwhile(totals.failure)) void this.loadMembershipAllowances();
    // Nobody could say before whether she comes with one.
    const isBack = before.isCutOff && !totals.isCutOff;
    this.find(isBack && !order.id && !order.requestSubscriptionSubscriberId);
  }

  /** Wherever she was chosen, she pays what members do. */
  private find(isAgain = false) {
    const { isMembershipOpen, requestCustomer: customer } = OrderManager.getInstance();
    if ((isMembershipOpen || isAgain) && customer?.id && !customer.default)
      void findMembership(this.props.till, customer);
  }

  /** What it still allows may have changed since. */
  private loadMembershipAllowances = async () => {
    const owner = session().getOwner();
    const { requestSubscriptionSubscriberId: id, requestSubscriptionSubscriber: known } = OrderManager.getInstance();
    if (!owner || !id) return;
    const api = ConnectionManager.getInstance(SubscriptionsApi);
    try {
      const fresh = await api.retrieveSubscriptionSubscriber(owner.userId, owner.businessId, id);
      // She has come with one of her cars.
      const details = (fresh.details ?? []).filter(one => known?.details?.some(({ id }) => id === one.id));
      const isStillHers = OrderManager.getInstance().requestSubscriptionSubscriberId === id;
      if (isStillHers) this.set(details.length ? fresh.copyWith({ details }) : fresh);
    } catch (failure) {
      error('OrderSaleView/loadMembershipAllowances', failure);
    }
  };

  private set(membership: SubscriptionSubscriber | null) {
    this.props.till.change(order => order.setRequestSubscriptionSubscriber(membership));
  }

  private open = (membership: SubscriptionSubscriber) =>
    push(this.props.till.props.navigation, Screens.SUBSCRIPTION_SUBSCRIBER_SUMMARY, {
      subscriptionSubscriberSerialized: membership.getSerialized(),
    });

  /** She becomes a member with the car that stands here, and the sale goes on with her first payment. */
  private sell = () => {
    const { requestCustomer, metadata } = OrderManager.getInstance();
    navigate(this.props.till.props.navigation, Screens.SUBSCRIPTION_OPERATOR_CREATE, {
      flow: OrderFlow.SALE,
      ...(requestCustomer?.id && !requestCustomer.default && { customerSerialized: requestCustomer.getSerialized() }),
      ...(metadata.length && { userVehicleSerialized: UserVehicle.from(metadata.at(-1))!.getSerialized() }),
    });
  };

  /**
   * Whoever pays for one wash may rather have them all month, and so may a member with another car, or with nothing
   * left. Whoever owes for hers pays that first.
   */
  override actions(): SaleAction[] {
    const isOffered =
      ApplicationManager.getInstance().hasManagementMemberships() &&
      !this.props.order.requestSubscriptionSubscriber?.isOwed() &&
      canOpen(Screens.SUBSCRIPTION_OPERATOR_CREATE);
    if (!isOffered) return [];
    return [{ title: texts.sale_membership, icon: 'star-plus-outline', color: 'launcherEmerald', onPress: this.sell }];
  }

  override render() {
    const { requestSubscriptionSubscriber: membership } = this.props.order;
    if (!membership) return null;
    return (
      <SaleEntryComponent
        icon="star-outline"
        title={membership.subscription?.name ?? ''}
        text={describeAtSale(membership) || texts.word_membership}
        onPress={canOpen(Screens.SUBSCRIPTION_SUBSCRIBER_SUMMARY) ? () => this.open(membership) : undefined}
        onRemove={() => this.set(null)}
        removeLabel={texts.word_remove}
        testID="order-sale-membership"
      />
    );
  }
}
