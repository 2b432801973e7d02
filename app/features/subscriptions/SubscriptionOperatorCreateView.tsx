/*
 * Enrols a customer in a membership plan, or swaps a running membership for another. Customer,
 * plan, vehicles, amount and first payment day gather in the form's draft. A change of plan,
 * vehicles or amount leads to loadCaculations, which turns the draft into a wish, has it priced
 * and shows the totals. Saving prices the wish once more, stores a vehicle that has no id yet, and
 * only then asks for the membership. What an earlier try brought about stays in joined, so that
 * the next one returns it or names it as the one to replace.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { once } from '@/api/core/once';
import { CustomersApi } from '@/api/customers';
import { SubscriptionsApi } from '@/api/subscriptions';
import { OrderFlow, OrderManager } from '@/features/draft/OrderManager';
import { followColleagues } from '@/features/orders/followColleagues';
import { nameVehicle } from '@/foundation/captions/describeVehicle';
import { EventAction, type EventPayload, EventType } from '@/foundation/EventManager';
import { dayDifference } from '@/foundation/format/dates';
import { formatAmount, truncateToTwoDecimals } from '@/foundation/format/money';
import { inShop, momentInShop, todayInShop } from '@/foundation/format/shopDays';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { error } from '@/foundation/logs/errors';
import { hasReference } from '@/foundation/logs/ServerError';
import { type Owner, session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { member } from '@/foundation/texts/member';
import { newUuid } from '@/foundation/uuid';
import type { Customer, CustomerSerialized } from '@/models/customers/Customer';
import { plateOf } from '@/models/customers/plates';
import type { UserVehicle, UserVehicleSerialized } from '@/models/customers/UserVehicle';
import type { Subscription, SubscriptionSerialized } from '@/models/subscriptions/Subscription';
import {
  SubscriptionSubscriber,
  SubscriptionSubscriberDetail,
  type SubscriptionSubscriberSerialized,
} from '@/models/subscriptions/SubscriptionSubscriber';
import { leaveFor, navigate, push } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import ChoiceField from '@/ui/controls/ChoiceField';
import DateField from '@/ui/controls/DateField';
import PressField from '@/ui/controls/PressField';
import ChoiceRowComponent from '@/ui/lists/ChoiceRowComponent';
import FactRow from '@/ui/lists/FactRow';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import { EnrolmentPreview, type EnrolmentTotals, type Wish } from './enrolmentPreview';
import { getOperatorMembershipDefaults } from './membershipHelpers';

const texts = textsOf(member);

interface Params {
  /** Whoever is to join, and what, where that is known already. */
  customerSerialized?: CustomerSerialized;
  subscriptionSerialized?: SubscriptionSerialized;
  /** The car that has driven up. */
  userVehicleSerialized?: UserVehicleSerialized;
  /** From a sale, which takes the membership in. */
  flow?: OrderFlow;
  /** Ends as she gets another: what was paid for it stays good, so that the other one is paid from then on. */
  replacedSerialized?: SubscriptionSubscriberSerialized;
}

interface Extra {
  plans: Subscription[];
  /** The customer's own. */
  vehicles: UserVehicle[];
  totals: EnrolmentTotals | null;
  /** What the plan costs by itself. */
  planTotal: number | null;
  /** The server is being asked what it costs. */
  pricing: boolean;
}

/**
 * How long the amount must rest before it is priced, in milliseconds: typing 2 and then 25 within
 * half a second asks for 25 only.
 */
const TYPING_MS = 500;

/** Makes a customer a member. Managers may give her another price and a day of her own. */
class SubscriptionOperatorCreateView extends RecordForm<SubscriptionSubscriber, ScreenProps<Params>, Extra> {
  private preview = new EnrolmentPreview();
  /** It is meant, although she has this plan already. */
  private isForced = false;
  /**
   * The membership to be given up, or null for a plain enrolment. loadReplaced puts a fresher copy
   * here, so read it at the moment of use.
   */
  private replaced = this.props.route.params?.replacedSerialized?.deserialize() ?? null;
  /** What came of an earlier try here, and on which terms. */
  private joined: { member: SubscriptionSubscriber; terms: string } | null = null;
  /**
   * Every try of this screen passes the same value to once, whatever its terms, which ties a
   * repeated press to the first one.
   */
  private readonly joining = `membership ${newUuid()}`;

  about() {
    return {
      name: 'SubscriptionOperatorCreateView',
      title: this.replaced ? texts.member_change : texts.member_new,
      testID: 'subscription-operator-create',
      event: 'SUBSCRIPTION_SUBSCRIBER_CHANGED',
      key: 'subscriptionSubscriber',
      save: this.replaced ? texts.member_change_save : texts.member_create,
    } as const;
  }

  begin() {
    const { customerSerialized } = this.props.route.params ?? {};
    const requestCustomer = customerSerialized?.deserialize() ?? null;
    return new SubscriptionSubscriber().copyWith({ requestCustomer, details: [] });
  }
  protected override extra() {
    return { plans: [], vehicles: [], totals: null, planTotal: null, pricing: false };
  }

  /**
   * A customer given in the parameters raises no event, so her vehicles are asked for here; one
   * picked later comes in by SUBSCRIPTION_CUSTOMER.
   */
  override componentDidMount() {
    super.componentDidMount();
    this.listen(EventType.SUBSCRIPTION_CUSTOMER, ({ customer }) => this.handleCustomerChanged(customer));
    this.listen(EventType.VEHICLE_CHANGED, this.handleVehicleChanged);
    this.loadPlans();
    const { requestCustomer } = this.state.draft;
    if (requestCustomer) this.loadCustomerVehicles(requestCustomer);
    if (!this.replaced) return;
    this.listen(EventType.ORDER_CHANGED, this.loadReplaced);
    this.releases.add(followColleagues(this.loadReplaced));
  }

  /** Another till may have taken its fee meanwhile. */
  private loadReplaced = () => {
    const owner = session().getOwner();
    if (!owner) return;
    const api = ConnectionManager.getInstance(SubscriptionsApi);
    const read = () => api.retrieveSubscriptionSubscriber(owner.userId, owner.businessId, this.replaced?.id ?? null);
    const apply = (replaced: SubscriptionSubscriber) => {
      const { subscription } = this.state.draft;
      // Settled before this.replaced changes, because chosenPayment compares the draft with the
      // usual day of the membership held there. Say that both are 10 May: nothing is chosen. Were
      // a copy paid until 10 June put in place first, 10 May would pass for a day of her own and
      // would not move along.
      const isChosen = this.chosenPayment !== null;
      this.replaced = replaced;
      if (subscription && !isChosen) this.change({ nextPaymentAt: this.usualPayment(subscription) });
    };
    this.load('SubscriptionOperatorCreateView/loadReplaced', read, apply, { quiet: true });
  };

  private loadPlans() {
    const owner = session().getOwner();
    if (!owner) return;
    const given = this.props.route.params?.subscriptionSerialized?.deserialize();
    this.load(
      'SubscriptionOperatorCreateView/loadPlans',
      () => ConnectionManager.getInstance(SubscriptionsApi).retrieveSubscriptions(owner.userId, owner.businessId),
      sold => {
        const plans = sold.filter(({ id }) => id !== this.replaced?.subscription?.id);
        this.setState({ plans });
        // The plan passed in goes first; failing that, a sole plan is taken. With two or more the
        // field stays empty until one is picked.
        const chosen = plans.find(({ id }) => id === given?.id) ?? (plans.length === 1 ? plans[0] : null);
        if (chosen) this.handleSubscriptionChanged(chosen);
      },
    );
  }

  // Who ------------------------------------------------------------------------------------------------------------------

  handleOnPressCustomer = () =>
    navigate(this.props.navigation, Screens.ORDER_CUSTOMER, { flow: OrderFlow.SUBSCRIPTION });

  handleCustomerChanged = (customer: Customer) => {
    this.isForced = false;
    this.change({ requestCustomer: customer, details: [] });
    this.setState({ vehicles: [] });
    this.loadCustomerVehicles(customer);
  };

  /** What belonged to the former customer is gone by now, whatever comes of this. */
  private async loadCustomerVehicles({ id }: Customer) {
    const owner = session().getOwner();
    // Taken before the early return, so that a customer without an id also outdates a request
    // still under way for the one before.
    const isCurrent = this.turn('vehicles');
    if (!owner || !id) return;
    try {
      const api = ConnectionManager.getInstance(CustomersApi);
      const vehicles = await api.retrieveCustomerVehicles(owner.userId, owner.businessId, id);
      if (!isCurrent()) return;
      const seen = this.props.route.params?.userVehicleSerialized?.deserialize();
      // Compared by plate, since a car that has only driven up may have no id. If it is hers
      // already, her own record is used and the seen one is not listed beside it.
      const own = seen && vehicles.find(({ licensePlate }) => plateOf(licensePlate) === plateOf(seen.licensePlate));
      this.setState({ vehicles: seen && !own ? [...vehicles, seen] : vehicles });
      // Vehicles of the membership being replaced are ticked again if they are still hers: with 4
      // and 7 before and 7 and 9 now, 7 is kept. A seen car or a sole vehicle takes precedence
      // over this.
      const before = this.replaced?.getVehicles().map(one => one.id) ?? [];
      const kept = vehicles.filter(one => before.includes(one.id));
      // There is nothing to choose.
      this.chooseVehicles(seen ? [own ?? seen] : vehicles.length === 1 ? vehicles : kept);
    } catch (failure) {
      error('SubscriptionOperatorCreateView/loadCustomerVehicles', failure);
    }
  }

  handlePressAddVehicle = () => {
    const customerId = this.state.draft.requestCustomer?.id;
    if (customerId) push(this.props.navigation, Screens.VEHICLE_DETAIL, { customerId });
    else this.dialogComponent.current?.present({ title: texts.member_choose_customer });
  };

  handleVehicleChanged = ({ action, userVehicle }: EventPayload<'VEHICLE_CHANGED'>) => {
    const customerId = this.state.draft.requestCustomer?.id;
    if (action !== EventAction.CREATE || !customerId || Number(userVehicle?.customerId) !== customerId) return;
    // Filtering by id before appending keeps a vehicle that is there already from appearing twice.
    // The new one is ticked at once.
    const isOther = ({ id }: UserVehicle) => id !== userVehicle.id;
    this.setState(({ vehicles }) => ({ vehicles: [...vehicles.filter(isOther), userVehicle] }));
    this.chooseVehicles([...this.chosenVehicles.filter(isOther), userVehicle]);
  };

  private get chosenVehicles() {
    return (this.state.draft.details ?? []).flatMap(({ userVehicle }) => userVehicle ?? []);
  }

  /**
   * Replaces the whole choice with one new detail per vehicle. The amount goes back to null,
   * because a price agreed for two cars need not hold for three; the plan's price applies until
   * another is typed.
   */
  private chooseVehicles(vehicles: UserVehicle[]) {
    const details = vehicles.map(userVehicle =>
      new SubscriptionSubscriberDetail().copyWith({ vehicleId: userVehicle.id, userVehicle }),
    );
    this.change({ details, amount: null });
    // React runs this callback once the changed draft has been applied. Called directly,
    // loadCaculations could build its wish from the former vehicles.
    this.forceUpdate(this.loadCaculations);
  }

  toggleVehicle = (vehicle: UserVehicle) => {
    // A shorter list means that the vehicle was chosen, and it goes; otherwise it is added. From 3
    // and 5, pressing 5 leaves 3, and pressing 8 gives 3, 5 and 8.
    const others = this.chosenVehicles.filter(({ id }) => id !== vehicle.id);
    this.chooseVehicles(others.length < this.chosenVehicles.length ? others : [...others, vehicle]);
  };

  // What, and for how much -----------------------------------------------------------------------------------------------

  handleSubscriptionChanged = (subscription: Subscription) => {
    this.isForced = false;
    // The payment day is set anew even if one was picked by hand, as it depends on the plan, and a
    // typed amount gives way to the plan's price.
    this.change({ subscription, nextPaymentAt: this.usualPayment(subscription), amount: null });
    // Any sooner, a busy device would not know yet what was chosen.
    this.setState({ totals: null, planTotal: null }, this.loadCaculations);
  };

  /** After the trial; whoever changes has had hers. */
  private usualPayment({ price, trialDays }: Subscription) {
    const today = todayInShop();
    // A membership being replaced sets the day: if it is paid until 10 June, the new one is first
    // charged on 10 June, and with no such day, today. Price and trial of the plan count only for
    // a plain enrolment.
    if (this.replaced) return this.replaced.getPaidUntil() ?? momentInShop(today);
    return momentInShop(getOperatorMembershipDefaults(price, trialDays, today).nextPaymentAt);
  }

  /** Null for the usual day, which the cloud knows best: the fee of her old plan may be paid at this very moment. */
  private get chosenPayment() {
    const { subscription, nextPaymentAt } = this.state.draft;
    const usual = subscription && this.usualPayment(subscription);
    // Compared by calendar day in the shop, so another hour on the same day is still the usual
    // one. No plan chosen gives no chosen day either.
    return usual && dayDifference(inShop(nextPaymentAt), inShop(usual)) !== 0 ? nextPaymentAt : null;
  }

  /** Other terms than those of the plan. */
  private canCustomizeAmount() {
    // Asked by fields, to show price and day, and again by save, which leaves both out of the
    // request without this permission.
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  /** An amount that comes to what the plan costs is none of her own, nor is that of a plan that she has just got. */
  private get wish(): Wish | null {
    const { draft, planTotal } = this.state;
    const { subscription: plan, details, amount } = draft;
    // An own price must have been typed, differ from the record's amount and not come to the
    // plan's total. With a planTotal of 30, typing 30 gives null and typing 25 gives 25.
    const isOwn = amount !== null && amount !== this.record.amount && truncateToTwoDecimals(amount) !== planTotal;
    // Empty while no plan is chosen, which stops both pricing and saving. A plan that needs no
    // vehicle is priced without details, even if some are left in the draft from another plan.
    return plan && { plan, details: plan.vehicleRequired ? (details ?? []) : [], amount: isOwn ? amount : null };
  }

  private loadCaculations = async () => {
    // Held in a variable because the draft may change during the wait, and showTotals must know on
    // which amount these totals rest.
    const { wish } = this;
    if (!wish) return;
    this.setState({ pricing: true });
    try {
      const totals = await this.preview.totalsOf(wish);
      if (totals) this.showTotals(totals, wish);
    } catch (failure) {
      error('SubscriptionOperatorCreateView/loadCaculations', failure);
      this.setState({ pricing: false, totals: null });
    }
  };

  private showTotals(totals: EnrolmentTotals, { amount }: Wish) {
    // Only totals priced without an own amount tell what the plan itself costs. Those for a typed
    // 25 leave planTotal at 30, so that wish can still recognise a return to 30.
    const planTotal = amount === null ? truncateToTwoDecimals(totals.total) : this.state.planTotal;
    this.setState({ totals, planTotal, pricing: false });
  }

  handleAmountChanged = (amount: number | null) => {
    this.change({ amount });
    // Each keystroke takes a new turn, and a delayed call goes on only if its turn is still the
    // newest. The draft is changed without delay, so save works with the typed amount even before
    // it has been priced here.
    const isNewest = this.turn('amount');
    this.later(TYPING_MS, () => isNewest() && this.loadCaculations());
  };

  // Joining --------------------------------------------------------------------------------------------------------------

  protected override problem({ requestCustomer, subscription, details }: SubscriptionSubscriber) {
    // save relies on this check when it reads the customer's id without testing it.
    if (!requestCustomer?.id) return texts.member_choose_customer;
    return subscription?.vehicleRequired && !details?.length ? texts.member_vehicle_missing : null;
  }

  /** A car that has only been seen becomes the customer's own. */
  private async keepVehicle(
    { userId, businessId }: Owner,
    customerId: number,
    details: SubscriptionSubscriberDetail[],
  ) {
    // The first detail without a vehicle id is the car to be stored. If each has one, the list
    // goes back untouched and nothing is sent.
    const seen = details.find(({ vehicleId }) => !vehicleId)?.userVehicle;
    if (!seen) return details;
    const api = ConnectionManager.getInstance(CustomersApi);
    const { id } = await api.createCustomerVehicle(userId, businessId, customerId, seen);
    const userVehicle = seen.copyWith({ id });
    // Matched by object identity, since the seen car has no id to compare.
    const kept = details.map(detail =>
      detail.userVehicle === seen ? detail.copyWith({ vehicleId: id, userVehicle }) : detail,
    );
    // Whoever tries again after a failure has one car, not two.
    this.setState(({ vehicles }) => ({ vehicles: vehicles.map(one => (one.id ? one : userVehicle)) }));
    this.change({ details: kept });
    return kept;
  }

  /** Nobody joins for a price that was not on the screen. */
  async save(owner: Owner): Promise<SubscriptionSubscriber> {
    const { userId, businessId } = owner;
    // Wish, payment day and customer are read before the first wait, so that one try keeps to one
    // set of terms whatever is pressed meanwhile.
    const { wish } = this;
    const { chosenPayment } = this;
    const { requestCustomer } = this.state.draft;
    // Without a plan or totals the try ends here, before a vehicle or a membership has been
    // created.
    const totals = wish && (await this.preview.totalsOf(wish));
    if (!totals) throw new Error(texts.member_not_priced);
    this.showTotals(totals, wish);
    // False without the permission, and spreading false adds no field. Otherwise it holds just
    // what departs from the plan: 25 on the usual day gives an amount and no day.
    const own = this.canCustomizeAmount() && {
      ...(wish.amount !== null && { amount: wish.amount }),
      ...(chosenPayment && { nextPaymentAt: chosenPayment }),
    };
    const requestCustomerId = requestCustomer!.id!;
    const details = await this.keepVehicle(owner, requestCustomerId, wish.details);
    // Built after keepVehicle, so that a newly stored car counts with its id and a second try with
    // the same choices yields the same text.
    const terms = JSON.stringify([wish.plan.id, requestCustomerId, own, details.map(({ vehicleId }) => vehicleId)]);
    if (this.joined?.terms === terms) return this.joined.member;
    // Whoever has joined by an earlier try, and chooses otherwise by now, gets this one in place of that.
    const replacedId = (this.joined?.member ?? this.replaced)?.id;
    const enrolment = { requestCustomerId, ...own, details, forceDuplicate: this.isForced, replacedId };
    const { answer, about } = await once(ConnectionManager.getInstance(SubscriptionsApi), this.joining, terms, client =>
      client.createOperatorSubscriptionSubscriber(userId, businessId, wish.plan.id, enrolment),
    );
    // The answer may belong to an earlier try with other terms, which about tells. It is noted
    // first, and then save runs again and sends its id as the one to replace: if A was answered
    // and B is wanted, the second round puts B in place of A.
    this.joined = { member: answer, terms: about };
    return about === terms ? answer : this.save(owner);
  }

  /**
   * Only the failure that says she has this plan already becomes a question. Once that was
   * confirmed, a further failure of this kind is presented like the others, so the question does
   * not go round in circles.
   */
  protected override presentFailure(failure: unknown) {
    const isKnown = hasReference(failure, ErrorReferences.SUBSCRIPTION_SUBSCRIBER_SUBSCRIBED);
    if (!isKnown || this.isForced) return super.presentFailure(failure);
    this.dialogComponent.current?.present({
      title: texts.member_duplicate,
      buttonPositiveTitle: texts.member_create_anyway,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: () => {
        // Must be set before the form is sent again, because save reads it for forceDuplicate.
        this.isForced = true;
        this.handleOnPressContinue();
      },
    });
  }

  protected override leave(joined: SubscriptionSubscriber) {
    const order = OrderManager.getInstance();
    if (this.props.route.params?.flow === OrderFlow.SALE && order.hasOpenSale()) {
      order.attachMembershipToOpenSale(joined);
      return leaveFor(this.props.navigation, Screens.ORDER_SALE);
    }
    leaveFor(this.props.navigation, Screens.SUBSCRIPTION_SUBSCRIBER_SUMMARY, {
      subscriptionSubscriberSerialized: joined.getSerialized(),
    });
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  renderVehicles() {
    const { vehicles, draft } = this.state;
    // Compared by id. A car that was only seen has none, and so matches its own detail, which has
    // none either.
    const chosen = this.chosenVehicles.map(({ id }) => id);
    return (
      <Section
        title={texts.member_vehicles}
        onPress={draft.requestCustomer ? this.handlePressAddVehicle : undefined}
        testID="subscription-operator-create-add-vehicle"
      >
        {vehicles.map(vehicle => (
          <ChoiceRowComponent
            key={vehicle.id}
            icon="car-outline"
            title={nameVehicle(vehicle)}
            selected={chosen.includes(vehicle.id)}
            onPress={() => this.toggleVehicle(vehicle)}
            testID={`subscription-operator-create-vehicle-${vehicle.id ?? 'seen'}`}
          />
        ))}
        {!vehicles.length && (
          <EmptySectionComponent
            icon="car-outline"
            title={draft.requestCustomer ? texts.member_vehicle_none : texts.member_choose_customer}
          />
        )}
      </Section>
    );
  }

  renderTotals() {
    // While a new price is awaited, the former subtotal and tax stay and the total gives way to
    // dots. Without totals the section is left out.
    const { totals, pricing, draft } = this.state;
    if (!totals) return null;
    const amount = (value: number) => formatAmount(draft.subscription?.currency ?? null, value);
    return (
      <Section>
        <FactRow label={texts.word_subtotal} value={amount(totals.subtotal)} />
        {totals.tax > 0 && <FactRow label={texts.word_tax} value={amount(totals.tax)} />}
        <FactRow
          label={texts.word_total}
          value={pricing ? '…' : amount(totals.total)}
          strong
          testID="subscription-operator-create-total"
        />
      </Section>
    );
  }

  fields() {
    const { draft, plans, planTotal } = this.state;
    const { requestCustomer, subscription, amount } = draft;
    const { ref: customerRef } = this.bindValue('requestCustomer');
    const options = plans.map(plan => ({
      value: plan.id,
      title: `${plan.name} · ${formatAmount(plan.currency, plan.price)}`,
    }));
    // The bound onChange is dropped because handleAmountChanged takes its place: it changes the
    // draft and also starts the delayed pricing.
    const { onChange: _, ...price } = this.bindValue('amount');
    return (
      <>
        <Section fields>
          <PressField
            ref={customerRef}
            text={requestCustomer?.getFullName() ?? ''}
            placeholder={texts.member_customer}
            onPress={this.handleOnPressCustomer}
            required
            testID="subscription-operator-create-customer"
          />
          <ChoiceField
            {...this.bindValue('subscription')}
            value={subscription?.id}
            onChange={id => this.handleSubscriptionChanged(plans.find(plan => plan.id === id)!)}
            options={options}
            placeholder={texts.word_membership}
            required
          />
        </Section>
        {subscription?.vehicleRequired && this.renderVehicles()}
        {subscription && this.canCustomizeAmount() && (
          <Section fields>
            <Pair>
              <AmountField
                {...price}
                value={amount ?? planTotal}
                onChange={this.handleAmountChanged}
                currency={subscription.currency}
                placeholder={texts.member_price}
                required
              />
              <DateField
                {...this.bindDay('nextPaymentAt')}
                placeholder={texts.member_first_payment}
                minDate={todayInShop()}
                required
              />
            </Pair>
          </Section>
        )}
        {this.renderTotals()}
      </>
    );
  }
}

export default withAppearance(SubscriptionOperatorCreateView);
