/*
 * Shows one member in sections and offers the actions that fit the status of the membership. The
 * record comes serialized with the route or is fetched by id; related() then adds shares and
 * recent payments to state, where sections() picks them up. Orders, news from colleagues and
 * changed vehicles load it all again. Pausing and giving a vehicle go through carryOut(), selling
 * through OrderManager. Calendar, QR code and payment section are driven through refs, so
 * renderData() has to keep them mounted for their buttons to work.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { SubscriptionCodesApi } from '@/api/subscriptionCodes';
import { SubscriptionsApi } from '@/api/subscriptions';
import { TransactionsApi } from '@/api/transactions';
import { portraitOf } from '@/features/customers/customerRow';
import { isCustomerInformationLimited } from '@/features/customers/limitedInformation';
import ShareLinkQRComponent from '@/features/documents/ShareLinkQRComponent';
import { OrderManager } from '@/features/draft/OrderManager';
import { followColleagues } from '@/features/orders/followColleagues';
import OrderTransactionCellComponent from '@/features/payments/OrderTransactionCellComponent';
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { EventType } from '@/foundation/EventManager';
import { startOfDay } from '@/foundation/format/dates';
import { todayInShop } from '@/foundation/format/shopDays';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { member as memberTexts } from '@/foundation/texts/member';
import { plan as planTexts } from '@/foundation/texts/plan';
import type { UserVehicle } from '@/models/customers/UserVehicle';
import type { Transaction } from '@/models/payments/Transaction';
import type { SubscriptionShare } from '@/models/subscriptions/SubscriptionShare';
import {
  SubscriptionSubscriberStatus as Status,
  type SubscriptionSubscriber,
  type SubscriptionSubscriberSerialized,
} from '@/models/subscriptions/SubscriptionSubscriber';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { leaveFor, navigate, push } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { type RecordAction, RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import CalendarComponent from '@/ui/controls/CalendarComponent';
import PersonRow from '@/ui/lists/PersonRow';
import Section from '@/ui/parts/Section';
import { MemberBenefits } from './MemberBenefits';
import MemberPayment from './MemberPayment';
import MemberStanding from './MemberStanding';
import { MissingVehicle } from './MissingVehicle';
import { getSubscriberDisplayIdentity } from './membershipHelpers';
import { VehicleFacts } from './VehicleFacts';

const texts = textsOf(memberTexts, planTexts);

interface Params {
  subscriptionSubscriberSerialized?: SubscriptionSubscriberSerialized;
  /** Where nothing else is known of her yet. */
  subscriptionSubscriberId?: number;
}

/**
 * The most payments that readPayments() asks for; older ones are not reached from this section.
 */
const PAYMENTS = 5;
/**
 * A function, not a constant, so the day is worked out at each press: a screen left open past
 * midnight does not offer yesterday's tomorrow.
 */
const tomorrow = () => startOfDay(todayInShop(), 1);
const inAYear = () => startOfDay(todayInShop(), 365);

/**
 * One client that offers the methods of all three APIs, asked for at each call and not kept in the
 * component.
 */
const api = () => ConnectionManager.getInstance(SubscriptionsApi, SubscriptionCodesApi, TransactionsApi);

/** One member: how the membership stands, what it still allows, and the way to the till with it. */
class SubscriptionSubscriberSummaryView extends RecordSummary<
  SubscriptionSubscriber,
  ScreenProps<Params>,
  { transactions: Transaction[]; shares: SubscriptionShare[] }
> {
  /**
   * These refs are null until the first render with data, which is why their callers use ?. and do
   * nothing before then.
   */
  private calendar = React.createRef<InstanceType<typeof CalendarComponent>>();
  private payment = React.createRef<InstanceType<typeof MemberPayment>>();
  private share = React.createRef<InstanceType<typeof ShareLinkQRComponent>>();

  /**
   * The plan's name is the title once a record is there. Until then, or for a plan without a name,
   * the general word for a membership stands in.
   */
  about() {
    return {
      name: 'SubscriptionSubscriberSummaryView',
      title: this.state.data?.subscription?.name ?? texts.word_membership,
      testID: 'subscription-subscriber-summary',
      event: 'SUBSCRIPTION_SUBSCRIBER_CHANGED',
      key: 'subscriptionSubscriber',
    } as const;
  }

  /**
   * Null when the route brings only an id; there is then nothing to draw until fetch() has
   * answered.
   */
  protected override begin() {
    return this.props.route.params?.subscriptionSubscriberSerialized?.deserialize() ?? null;
  }
  /**
   * The id known to the base class goes first. The one from the route is needed for the first
   * fetch of a screen opened by id alone, when no record can supply it.
   */
  protected override wantedId() {
    return super.wantedId() ?? this.props.route.params?.subscriptionSubscriberId;
  }
  protected override extra() {
    return { transactions: [], shares: [] };
  }

  override componentDidMount() {
    super.componentDidMount();
    // Somebody has paid, at this till or at another one.
    this.releases.add(followColleagues(() => this.loadData(true)));
    this.listen(EventType.ORDER_CHANGED, () => this.loadData(true));
    // The plate can be changed on the vehicle screen opened from here, and both the vehicles and
    // the missing-vehicle section are read from the member.
    this.listen(EventType.VEHICLE_CHANGED, () => this.loadData(true));
  }

  fetch({ userId, businessId }: Owner) {
    return api().retrieveSubscriptionSubscriber(userId, businessId, this.wantedId() ?? null);
  }

  protected override async related(owner: Owner, member: SubscriptionSubscriber) {
    // Both run at the same time, and each sets its own key in state, so neither overwrites the
    // other whichever ends first. If one fails the whole call fails, yet the other may still fill
    // its part.
    await Promise.all([this.readShares(member), this.readPayments(owner, member)]);
  }

  private async readShares({ id }: SubscriptionSubscriber) {
    const me = ApplicationManager.getInstance().getUser()?.id ?? null;
    this.setState({ shares: await api().retrieveSubscriptionShares(me, id) });
  }

  private async readPayments({ userId, businessId }: Owner, { id, startAt }: SubscriptionSubscriber) {
    // The arguments both endpoints share, in their order: from the start of the membership until
    // now, beginning at 0, at most five, newest first, for this member. Without a start date the
    // range begins in 1970. As const keeps the tuple, so that it can be spread into the parameters
    // with its types.
    const latest = [startAt ?? new Date(0), new Date(), 0, PAYMENTS, false, 'created_at', 'desc', id] as const;
    // With a business its transactions are read; somebody working without one gets those of the
    // user.
    const transactions = await (businessId
      ? api().retrieveBusinessTransactions(businessId, ...latest)
      : api().retrieveProfessionalTransactions(userId, ...latest));
    this.setState({ transactions });
  }

  // What people do -------------------------------------------------------------------------------------------------------

  /** The sale that is being built takes the membership in; else it begins one. A payment that is due comes with it. */
  handleOnPressOrder = () => {
    const order = OrderManager.getInstance();
    const app = ApplicationManager.getInstance();
    const member = this.state.data!;
    // An open sale is kept as it is. With none, an owed payment starts a sale for the subscription
    // and anything else starts an ordinary one.
    if (!order.hasOpenSale(member)) {
      if (member.isOwed()) order.initializeForSubscription(app.getUser(), app.getBusiness(), member);
      else order.initializeForSale(app.getUser(), app.getBusiness());
    }
    // Runs on all three paths and has to come after the sale exists. Only then does the till open.
    order.attachMembershipToOpenSale(member);
    leaveFor(this.props.navigation, Screens.ORDER_SALE);
  };

  /** She has another car now: the membership goes on with its plate. */
  private handleOnPressVehicle = (vehicle: UserVehicle) =>
    push(this.props.navigation, Screens.VEHICLE_DETAIL, {
      userVehicleSerialized: vehicle.getSerialized(),
      customerId: this.state.data!.requestCustomerId,
    });

  /** Another plan for the same person and cars. */
  private handleOnPressChange = () => {
    const member = this.state.data!;
    // The old membership travels along as the one to be replaced. The menu offers this only when
    // the customer is known, so that the enrolment starts with a person.
    navigate(this.props.navigation, Screens.SUBSCRIPTION_OPERATOR_CREATE, {
      customerSerialized: member.requestCustomer?.getSerialized(),
      replacedSerialized: member.getSerialized(),
    });
  };

  /**
   * Opens the calendar and sends nothing yet; closing it without a day changes nothing. Today
   * cannot be chosen, the first day is tomorrow.
   */
  private handleOnPressPause = () =>
    this.calendar.current?.present({
      title: texts.member_pause_until,
      date: tomorrow(),
      minDate: tomorrow(),
      maxDate: inAYear(),
      // The request goes out only now, with the chosen day, and reads the id from the record in
      // state at that moment.
      onSelectDate: until =>
        this.carryOut({
          run: ({ userId, businessId }) =>
            api().pauseSubscriptionSubscriber(userId, businessId, this.state.data!.id, until),
        }),
    });

  private handleOnPressShareToCustomer = () => {
    const member = this.state.data!;
    // The link is made only for a member with a code. Without one a dialog says so and the QR
    // sheet stays closed.
    if (!member.code) return void this.dialogComponent.current?.present({ title: texts.member_share_missing });
    const title = member.subscription?.name ?? texts.member_customer;
    this.share.current?.present({ title, link: member.generateQuickLookLink() });
  };

  protected override actions(member: SubscriptionSubscriber): RecordAction<SubscriptionSubscriber>[] {
    const { status, id } = member;
    // A canceled membership has no actions at all; renderData() hides the till button for the same
    // status.
    if (status === Status.CANCELED) return [];
    const app = ApplicationManager.getInstance();
    const isEnding = status === Status.MARKED_CANCELLATION;
    // One server call serves three entries: taking back a cancellation, beginning early and ending
    // a pause. Only their titles differ.
    const resume = {
      run: ({ userId, businessId }: Owner) => api().resumeSubscriptionSubscriber(userId, businessId, id),
      icon: 'play-circle-outline',
    };
    // Each entry is either an action or false, and the order here is the order offered. The !!
    // matters: the filter at the end drops false alone, so an undefined customer would otherwise
    // stay in the list. For example, an active, unpaused member with a known customer gives
    // somebody with both permissions edit, change, pause and end, while one marked for
    // cancellation gets keep in place of change and pause.
    const actions: (RecordAction<SubscriptionSubscriber> | false)[] = [
      app.hasProfessionalPermission() && {
        title: texts.member_edit,
        icon: 'pencil-outline',
        onPress: () =>
          navigate(this.props.navigation, Screens.SUBSCRIPTION_SUBSCRIBER_EDIT, {
            subscriptionSubscriberSerialized: member.getSerialized(),
          }),
      },
      app.hasProfessionalPermission() &&
        !isEnding &&
        !!member.requestCustomer && {
          title: texts.member_change,
          icon: 'swap-horizontal',
          onPress: this.handleOnPressChange,
        },
      isEnding && { title: texts.member_keep, ...resume },
      member.isPaused() && { title: member.isToCome() ? texts.member_begin : texts.member_resume, ...resume },
      status === Status.ACTIVE &&
        !member.isPaused() && {
          title: texts.member_pause,
          icon: 'pause-circle-outline',
          onPress: this.handleOnPressPause,
        },
      !!DeveloperConstants.TANDREL_SHOP && {
        title: texts.member_share,
        icon: 'qrcode',
        onPress: this.handleOnPressShareToCustomer,
      },
      app.hasProfessionalPermission(BusinessRolePermissionsEnum.ORDER_CANCEL) && {
        title: texts.member_end,
        icon: 'cancel',
        destructive: true,
        ask: status === Status.ACTIVE ? texts.member_end_question : texts.member_end_now_question,
        // The call is the same for each status. Only the question differs: an active membership
        // gets one wording, all others the one about ending now.
        remove: ({ userId, businessId }) => api().deleteSubscriptionSubscriber(userId, businessId, id),
      },
    ];
    return actions.filter(action => action !== false);
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderPayment(member: SubscriptionSubscriber) {
    // The payment section has no dialog or loading of its own from here: it borrows this screen's
    // dialog, its act() and its reload. The ref lets the bar at the bottom start a charge inside
    // it.
    return (
      <MemberPayment
        ref={this.payment}
        member={member}
        navigation={this.props.navigation}
        ask={options => this.dialogComponent.current?.present(options)}
        act={(run, done) => this.act('SubscriptionSubscriberSummaryView/payment', run, done)}
        onChanged={() => this.loadData(true)}
      />
    );
  }

  private renderMissingVehicle(member: SubscriptionSubscriber) {
    // Shown only while a vehicle is lacking. A canceled membership no longer gets one, even if it
    // lacks it.
    if (!member.lacksVehicle() || member.status === Status.CANCELED) return null;
    return (
      <MissingVehicle
        member={member}
        navigation={this.props.navigation}
        act={(run, done) => this.act('SubscriptionSubscriberSummaryView/vehicle', run, done)}
        onChosen={({ id }) =>
          this.carryOut({
            // Ties the chosen vehicle to this membership on the server; the section itself only
            // reports which one was picked.
            run: ({ userId, businessId }) => api().giveSubscriptionVehicle(userId, businessId, member.id, id),
          })
        }
      />
    );
  }

  private renderShares() {
    const { shares } = this.state;
    // The comparison gives false for an empty list, which React leaves out; the bare length would
    // be drawn as a 0. A share without a user is shown as invited.
    return (
      shares.length > 0 && (
        <Section title={texts.member_shared}>
          {shares.map(({ id, user }) => (
            <PersonRow
              key={id}
              name={user?.getFullName() ?? texts.member_invited}
              initials={user?.getInitials()}
              testID="subscription-subscriber-summary-subscription-share"
            />
          ))}
        </Section>
      )
    );
  }

  private renderCustomer({ requestCustomer, requestCustomerId }: SubscriptionSubscriber) {
    // Without a customer id, or where customer information is limited, this is undefined and the
    // row leads nowhere.
    const open =
      requestCustomerId && !isCustomerInformationLimited()
        ? () => push(this.props.navigation, Screens.CUSTOMER_SUMMARY, { customerId: requestCustomerId })
        : undefined;
    // The fallback uses || and not ??, so an empty full name also gives way to the display name.
    const { name } = getSubscriberDisplayIdentity(this.state.data!);
    return (
      <Section title={texts.member_customer}>
        <PersonRow
          name={requestCustomer?.getFullName() || name}
          {...(requestCustomer && portraitOf(requestCustomer))}
          onPress={open}
          testID="subscription-subscriber-summary-customer"
        />
      </Section>
    );
  }

  /**
   * The order here is the order of the sections, and side marks those that go beside the benefits
   * and payments. Some bodies are null or false when there is nothing to tell. Vehicles can be
   * pressed only where the vehicle screen can be opened.
   */
  sections(member: SubscriptionSubscriber) {
    const { transactions } = this.state;
    return [
      { side: true, body: <MemberStanding member={member} /> },
      { side: true, body: this.renderCustomer(member) },
      { side: true, body: this.renderPayment(member) },
      { side: true, body: this.renderShares() },
      {
        side: true,
        body: (
          <VehicleFacts
            vehicles={member.getVehicles()}
            onPress={canOpen(Screens.VEHICLE_DETAIL) ? this.handleOnPressVehicle : undefined}
          />
        ),
      },
      { side: true, body: this.renderMissingVehicle(member) },
      { body: <MemberBenefits member={member} /> },
      {
        body: transactions.length > 0 && (
          <Section title={texts.member_payments}>
            {transactions.map(transaction => (
              <OrderTransactionCellComponent
                key={transaction.id}
                transaction={transaction}
                onPress={() =>
                  push(this.props.navigation, Screens.TRANSACTION_DETAIL, {
                    transactionSerialized: transaction.getSerialized(),
                  })
                }
                testID="subscription-subscriber-summary-transaction"
              />
            ))}
          </Section>
        ),
      },
    ];
  }

  /**
   * Puts the till button and the two overlays around what the base class draws from sections().
   * The overlays stand outside the check for a canceled status, so their refs do not depend on it.
   */
  override renderData(member: SubscriptionSubscriber) {
    // Decides title and test id of the main button. handleOnPressOrder() asks isOwed() again for
    // itself, so what the button says and the sale it begins follow the same rule.
    const isDue = member.isOwed();
    return (
      <>
        {super.renderData(member)}
        {member.status !== Status.CANCELED && (
          <ActionBar
            main={{
              title: isDue ? texts.member_pay : texts.member_sell,
              onPress: this.handleOnPressOrder,
              testID: isDue ? 'subscription-subscriber-pay-at-counter' : 'subscription-subscriber-summary-order',
            }}
            other={
              isDue && member.hasPaymentMethod()
                ? {
                    title: texts.member_charge_card,
                    // The charge is carried out by the payment section, not here. This second
                    // button appears only when a payment is due and a payment method is stored;
                    // otherwise the till is the one way offered in the bar.
                    onPress: () => this.payment.current?.handleOnPressRetryPayment(),
                    testID: 'subscription-subscriber-summary-retry-payment',
                  }
                : undefined
            }
          />
        )}
        <CalendarComponent ref={this.calendar} testIDPrefix="subscription-subscriber-summary-pause" />
        <ShareLinkQRComponent ref={this.share} />
      </>
    );
  }
}

export default withAppearance(SubscriptionSubscriberSummaryView);
