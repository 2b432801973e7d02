/*
 * Takes a customer through joining one plan: cars, payment, coupon and tax receipt are gathered in
 * the state, and a swipe sends them. Totals are asked for on mounting and again when the cars or
 * the coupon change, and the swipe stays disabled until the first totals are there. Both the
 * question for totals and the joining itself build their subscriber and coupons from the current
 * state, so a reload has to wait until a change has been applied. After success, tell records the
 * membership, announces it and shows the result, whose timeout leaves the screen. presentFailure
 * sorts the failures that can be mended here, such as a used-up coupon, from the rest.
 */
import { StackActions } from '@react-navigation/native';
import { addDays } from 'date-fns/addDays';
import React from 'react';
import { ScrollView, Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { once } from '@/api/core/once';
import { DiscountsApi } from '@/api/discounts';
import { SubscriptionCodesApi } from '@/api/subscriptionCodes';
import { SubscriptionsApi } from '@/api/subscriptions';
import AddCouponSelectorComponent from '@/features/checkout/discounts/AddCouponSelectorComponent';
import OrderTotalsComponent from '@/features/orders/OrderTotalsComponent';
import CVVEntryComponent from '@/features/savedCards/CVVEntryComponent';
import { findMissing } from '@/features/savedCards/findMissing';
import { PlanBenefits } from '@/features/subscriptions/PlanBenefits';
import { getPrettySubscriptionFrequency } from '@/foundation/captions/subscriptionAttributes';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import { getPrettyDateForOrder } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { hasReference } from '@/foundation/logs/ServerError';
import type { Palette } from '@/foundation/palette';
import { coupons } from '@/foundation/texts/coupons';
import { joining } from '@/foundation/texts/joining';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import type { PaymentAcceptType } from '@/models/orders/Order';
import type { PaymentMethod } from '@/models/payments/PaymentMethod';
import { type Coupon, CouponType } from '@/models/prices/Coupon';
import type { Subscription, SubscriptionSerialized } from '@/models/subscriptions/Subscription';
import {
  SubscriptionSubscriber,
  type SubscriptionSubscriberDetail,
} from '@/models/subscriptions/SubscriptionSubscriber';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ButtonSwipeComponent from '@/ui/controls/ButtonSwipeComponent';
import ActionResultComponent from '@/ui/dialogs/ActionResultComponent';
import FactRow from '@/ui/lists/FactRow';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import BottomBar from '@/ui/parts/BottomBar';
import Section from '@/ui/parts/Section';
import PaymentChoice from './PaymentChoice';
import TaxReceiptChoice from './TaxReceiptChoice';
import VehicleChoice from './VehicleChoice';

const texts = textsOf(joining, coupons);
/**
 * Looked up at each call and not kept, so every use gets the user the session has at that moment;
 * it may be missing.
 */
const me = () => ApplicationManager.getInstance().getUser();

/**
 * Taken from the API method itself, so a change to its result shows up here when types are
 * checked.
 */
type Totals = Awaited<ReturnType<SubscriptionCodesApi['retrieveSubscriptionTotals']>>;

interface State {
  paymentMethod: PaymentMethod | null;
  /** She has said how she pays. */
  isChosen: boolean;
  /**
   * Null until the first answer, and the swipe is disabled for that long: nobody joins without
   * having been given a total.
   */
  totals: Totals | null;
  /** What a coupon takes off the first payment comes back with the second. */
  usual: Totals | null;
  /**
   * At most one at a time. While one is set, the row for adding gives way to the row that removes
   * it.
   */
  coupon: Coupon | null;
  details: SubscriptionSubscriberDetail[];
  requestTaxReceipt: boolean;
}

/**
 * Tells a coupon that has reached its limit from other failures. It is asked in two places, as the
 * limit can be reached before the totals are asked for or between them and the swipe.
 */
const isUsedUp = (failure: unknown) => hasReference(failure, ErrorReferences.ITEM_DISCOUNT_MAX_REACHED);

/**
 * The pause between taking over the card from the CVV entry and sending the request again.
 */
const AGAIN_MS = 500;
/**
 * How long the result stays up before handleOnJoined closes this screen and the one beneath it.
 */
const RESULT_MS = 2_000;

/** The coupon's days take the place of the plan's. */
const firstPaymentOn = (plan: Pick<Subscription, 'trialDays'>, coupon: Pick<Coupon, 'trialDays'> | null) =>
  addDays(new Date(), Number(coupon?.trialDays) > 0 ? Number(coupon?.trialDays) : (plan.trialDays ?? 0));

const styles = (colors: Palette) => ({
  head: { gap: 4, paddingHorizontal: 24, paddingVertical: 24 },
  name: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.secondaryText },
});

/** Somebody takes out a membership: for which cars, how she pays, and from when on. */
class SubscriptionUserSubscribeView extends ScreenComponent<
  ScreenProps<{ subscriptionSerialized: SubscriptionSerialized }>,
  State
> {
  override state: State = {
    paymentMethod: null,
    isChosen: false,
    totals: null,
    usual: null,
    coupon: null,
    details: [],
    requestTaxReceipt: false,
  };
  /**
   * Null when the route brings no params. render then passes no content to the frame, and
   * handleOnPressContinue stops at once.
   */
  private plan: Subscription | null = this.props.route.params?.subscriptionSerialized.deserialize() ?? null;
  /**
   * The swipe button and the dialogs are driven by calls and not by props: reset lets her swipe
   * again after a refusal, present opens a dialog. Before mounting current is null, hence the ?.
   * at each use.
   */
  private swipe = React.createRef<InstanceType<typeof ButtonSwipeComponent>>();
  private code = React.createRef<InstanceType<typeof AddCouponSelectorComponent>>();
  private entry = React.createRef<InstanceType<typeof CVVEntryComponent>>();
  private result = React.createRef<InstanceType<typeof ActionResultComponent>>();

  override componentDidMount() {
    this.loadCaculations();
  }

  /**
   * Builds a new record from the state at each read. Totals and joining both go through it, so the
   * cars and the card are put together in the same way for both.
   */
  private get subscriber() {
    const { paymentMethod, details } = this.state;
    const fields = { userId: me()?.id ?? null, paymentMethodId: paymentMethod?.id ?? null, details };
    return new SubscriptionSubscriber().copyWith({ ...fields, currency: this.plan?.currency ?? null });
  }

  /**
   * The API takes a list, so the one coupon is wrapped; without a coupon the list is empty.
   */
  private get coupons() {
    return this.state.coupon ? [this.state.coupon] : [];
  }

  /** The newest question wins: an earlier answer takes nothing away that was added since. */
  private loadCaculations = () => {
    const api = ConnectionManager.getInstance(SubscriptionCodesApi);
    // Takes the coupons as an argument, because the same question is put once with the coupon and
    // once without.
    const ask = (coupons: Coupon[]) =>
      api.retrieveSubscriptionTotals(me()?.id ?? null, this.plan?.id ?? null, this.subscriber, coupons);
    return this.load(
      'SubscriptionUserSubscribeView/loadCaculations',
      async () => {
        try {
          // With a coupon both questions go out together. If the price is 200 and the coupon takes
          // off 50, totals.total is 150 and usual.total 200. Without a coupon the second entry is
          // null and one question is enough.
          return await Promise.all([ask(this.coupons), this.state.coupon && ask([])]);
        } catch (failure) {
          // Anything but a used-up coupon is thrown on, so that it is not mistaken for one and the
          // coupon stays in place.
          if (!isUsedUp(failure)) throw failure;
          // No callback is passed here: the next line already asks for the plain totals, and
          // loadCaculations as a callback would ask for them a second time.
          this.dropCoupon();
          // An explicit empty list and not this.coupons, since the state may still hold the coupon
          // just dropped. Null for usual fits, as there is no longer a difference to show.
          return [await ask([]), null] as const;
        }
      },
      ([totals, usual]) => this.setState({ totals, usual }),
    );
  };

  /** Others were quicker with it: without it she can still join. */
  private dropCoupon(then?: () => void) {
    // then runs once the coupon is gone from the state, so a reload passed in does not send it
    // again.
    this.setState({ coupon: null }, then);
    this.dialogComponent.current?.present({ title: texts.subscriptions_discount_error });
  }

  // What people do -------------------------------------------------------------------------------------------------------

  private handleOnPayment = (_: PaymentAcceptType, paymentMethod: PaymentMethod | null) =>
    this.setState({ paymentMethod, isChosen: true });
  /**
   * The reload is the callback of setState because subscriber reads this.state.details; called
   * right after setState, it could still ask with the earlier cars.
   */
  private handleOnVehicles = (details: SubscriptionSubscriberDetail[]) =>
    this.setState({ details }, this.loadCaculations);
  /**
   * Also serves for taking the coupon off: null clears it, and the totals are asked for again
   * without it.
   */
  private handleOnAddCouponComplete = (coupon: Coupon | null) => this.setState({ coupon }, this.loadCaculations);

  private findCoupon = (code: string) => {
    // The search is tied to this plan's id, its business's code and the SUBSCRIPTION type. A
    // missing plan turns both values into null.
    const { id = null, business = null } = this.plan ?? {};
    const api = ConnectionManager.getInstance(DiscountsApi);
    return api.retrieveCouponFromCodePublic(null, business?.code ?? null, code, CouponType.SUBSCRIPTION, id);
  };

  private checkIsValidVehicle() {
    // Passes when the plan needs no vehicle or at least one is entered. Otherwise it has to reset
    // the swipe itself, because nothing is sent and presentFailure does not come into play.
    if (this.plan?.vehicleRequired !== true || this.state.details.length) return true;
    this.dialogComponent.current?.present({ title: texts.vehicle_required });
    this.swipe.current?.reset();
    return false;
  }

  /**
   * Runs after a swipe and again after a successful CVV entry, so the checks are repeated on both
   * ways. It reads everything from the state when it runs and takes no arguments.
   */
  handleOnPressContinue = () => {
    const { plan } = this;
    if (!plan || !this.checkIsValidVehicle()) return;
    // After a lost answer she is a member already, and has paid once.
    this.act(
      'SubscriptionUserSubscribeView/handleOnPressContinue',
      async () => {
        // The plan's id keeps attempts for different plans apart, while a second attempt at the
        // same plan carries the same name.
        const name = `membership ${plan.id} of my own`;
        const { answer } = await once(ConnectionManager.getInstance(SubscriptionsApi), name, null, client =>
          client.subscriptionSubscribe(
            me()?.id ?? null,
            plan.id,
            this.subscriber,
            this.coupons,
            this.state.requestTaxReceipt,
          ),
        );
        return answer;
      },
      this.tell,
    );
  };

  /**
   * The order matters: the user's own list is completed first, so whoever hears the event and
   * looks there finds the new membership. The result comes last, as its timeout leaves the screen.
   */
  private tell = (subscriptionSubscriber: SubscriptionSubscriber) => {
    const user = me();
    // A new array takes the place of the earlier one, and a missing list counts as empty. The
    // entry is kept in its toJSON form, while the event carries the model itself.
    if (user) user.subscriptionSubscribers = [...(user.subscriptionSubscribers ?? []), subscriptionSubscriber.toJSON()];
    const news = { action: EventAction.CREATE, subscriptionSubscriber };
    EventManager.getInstance().dispatchEvent(EventType.SUBSCRIPTION_SUBSCRIBER_CHANGED, news);
    this.result.current?.present(fillText(texts.joining_done, { name: this.plan?.name ?? '' }));
  };

  /** Back to the shop, beyond the plans that she has chosen from. */
  private handleOnJoined = () => this.props.navigation.dispatch(StackActions.pop(2));

  protected override presentFailure(failure: unknown) {
    // Comes before the cases are told apart, so that she can swipe again whichever one applies.
    this.swipe.current?.reset();
    // Asked first: if something about the card is missing, the entry dialog opens and success
    // leads to another attempt. A used-up coupon is different, for there the totals are loaded
    // anew and nothing is sent until she swipes again, now at the changed price. What fits no case
    // goes to the base class.
    const missing = findMissing(failure, this.state.paymentMethod);
    if (missing)
      this.entry.current?.present({
        ...missing,
        // The card from the entry is stored first and the new attempt is started from the
        // callback, so subscriber already carries that card when the request goes out.
        onSuccess: paymentMethod =>
          this.setState({ paymentMethod }, () => this.later(AGAIN_MS, this.handleOnPressContinue)),
        onError: title => this.dialogComponent.current?.present({ title }),
      });
    else if (hasReference(failure, ErrorReferences.SUBSCRIPTION_SUBSCRIBER_SUBSCRIBED))
      this.dialogComponent.current?.present({ title: texts.joining_known });
    else if (isUsedUp(failure)) this.dropCoupon(this.loadCaculations);
    else super.presentFailure(failure);
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  renderPaymentRelated(plan: Subscription) {
    // The date in the totals goes before the one reckoned here, which fills in while they are
    // missing. A plan with 30 trial days and a coupon with 7 then gives today plus 7; a coupon
    // with 0 leaves it at today plus 30.
    const { paymentMethod, isChosen, coupon, totals, requestTaxReceipt } = this.state;
    return (
      <>
        <PaymentChoice
          businessId={plan.businessId}
          userId={plan.userId}
          currency={plan.currency}
          card={paymentMethod}
          isChosen={isChosen}
          note={texts.joining_card}
          navigation={this.props.navigation}
          onChange={this.handleOnPayment}
          testID="subscription-subscribe-payment-method-change"
        />
        <Section>
          <FactRow
            label={texts.subscriptions_first_payment_date}
            value={getPrettyDateForOrder(totals?.firstPaymentAt ?? firstPaymentOn(plan, coupon))}
            testID="subscription-subscribe-first-payment"
          />
          {coupon ? (
            <OptionRowComponent
              icon="ticket-percent"
              title={coupon.name ?? ''}
              subtitle={texts.joining_coupon_remove}
              onPress={() => this.handleOnAddCouponComplete(null)}
              testID="subscription-subscribe-remove-coupon"
            />
          ) : (
            <OptionRowComponent
              icon="ticket-percent"
              title={texts.coupons_add}
              onPress={() => this.code.current?.present(undefined, this.handleOnAddCouponComplete)}
              testID="subscription-subscribe-add-coupon"
            />
          )}
        </Section>
        <TaxReceiptChoice
          businessCode={plan.business?.code}
          active={requestTaxReceipt}
          navigation={this.props.navigation}
          onChange={active => this.setState({ requestTaxReceipt: active })}
          testID="subscription-subscribe-tax-receipt"
        />
      </>
    );
  }

  private renderPlan(plan: Subscription) {
    // The usual price gets a row only where it differs: 150 now and 200 usually shows 200. A
    // coupon that leaves the total as it is, for instance by changing only the days, adds no row.
    const { totals, usual, details } = this.state;
    return (
      <ScrollView style={this.theme.flex_1} contentContainerStyle={this.theme.pb24}>
        <View style={this.theme.tablet_center}>
          <View style={this.styles.head}>
            <Text style={this.styles.name} accessibilityRole="header">
              {plan.name}
            </Text>
            {!!plan.description && <Text style={this.styles.text}>{plan.description}</Text>}
            <Text style={this.styles.text}>{getPrettySubscriptionFrequency(plan.frequency)}</Text>
          </View>
          <PlanBenefits plan={plan} />
          {plan.vehicleRequired === true && (
            <VehicleChoice
              details={details}
              navigation={this.props.navigation}
              onChange={this.handleOnVehicles}
              testID="subscription-subscribe-vehicle"
            />
          )}
          {this.renderPaymentRelated(plan)}
          {totals && (
            <Section title={texts.word_total}>
              <OrderTotalsComponent currency={plan.currency} {...totals} />
              {usual && usual.total !== totals.total && (
                <FactRow
                  label={texts.joining_usual}
                  value={formatAmount(plan.currency, usual.total)}
                  testID="subscription-subscribe-usual"
                />
              )}
            </Section>
          )}
        </View>
      </ScrollView>
    );
  }

  override render() {
    // The title is the name of the business, or a general one if that is unknown. The dialogs are
    // mounted along with the plan, so their refs are set before a swipe or a row can call them.
    const { plan } = this;
    return this.frame(
      {
        title: plan?.business?.name ?? texts.joining_title,
        back: true,
        backTestID: 'subscription-subscribe-back',
        testIDPrefix: 'subscription-subscribe',
      },
      plan && (
        <>
          {this.renderPlan(plan)}
          <BottomBar>
            <ButtonSwipeComponent
              ref={this.swipe}
              title={texts.joining_swipe}
              hint={texts.joining_swipe_hint}
              submittedTitle={texts.joining_submitted}
              disabled={!this.state.totals}
              onSubmit={this.handleOnPressContinue}
              testID="subscription-subscribe-swipe"
            />
          </BottomBar>
          <AddCouponSelectorComponent ref={this.code} find={this.findCoupon} />
          <CVVEntryComponent ref={this.entry} />
          <ActionResultComponent ref={this.result} timeout={RESULT_MS} onTimeout={this.handleOnJoined} />
        </>
      ),
    );
  }
}

export default withAppearance(SubscriptionUserSubscribeView, styles);
