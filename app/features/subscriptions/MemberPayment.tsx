/*
 * Shows how a membership is paid and sends the two requests that can take money for it. A change
 * of card and a retry both end in charge, which hands the request to act and then calls either
 * onChanged or explain. A retry asks first, and so does a card chosen while money is owed. The
 * list of cards opens from pay or from the change link, and its choice comes back through
 * handleOnPaymentMethodChange. When findMissing reports something, explain opens the entry sheet,
 * whose success repeats the same request.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { once } from '@/api/core/once';
import type { CheckoutCard } from '@/api/savedCards';
import { SubscriptionCodesApi } from '@/api/subscriptionCodes';
import { describeCard } from '@/features/payments/describeCard';
import PaymentMethodSimpleComponent from '@/features/payments/PaymentMethodSimpleComponent';
import PaymentPresentSimpleComponent from '@/features/payments/PaymentPresentSimpleComponent';
import CVVEntryComponent from '@/features/savedCards/CVVEntryComponent';
import { loadOrderCheckoutCard } from '@/features/savedCards/checkoutCard';
import { findMissing } from '@/features/savedCards/findMissing';
import PaymentMethodListSelectorComponent from '@/features/savedCards/PaymentMethodListSelectorComponent';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import { hasReference } from '@/foundation/logs/ServerError';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { member as memberTexts } from '@/foundation/texts/member';
import { membership } from '@/foundation/texts/membership';
import { payment } from '@/foundation/texts/payments/payment';
import { savedCards } from '@/foundation/texts/payments/savedCards';
import type { PaymentAcceptType } from '@/models/orders/Order';
import type { PaymentMethod } from '@/models/payments/PaymentMethod';
import {
  SubscriptionSubscriberStatus as Status,
  type SubscriptionSubscriber,
} from '@/models/subscriptions/SubscriptionSubscriber';
import type { Navigation } from '@/shell/navigation/navigate';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import type { DialogOptions } from '@/ui/dialogs/DialogComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(memberTexts, membership, payment, savedCards);

interface MemberPaymentProps {
  member: SubscriptionSubscriber;
  navigation: Navigation;
  ask: (options: DialogOptions) => void;
  /** Runs it under the overlay of the screen. */
  act: <T>(run: () => Promise<T>, done: (answer: T) => void) => void;
  /** Another card pays, or the period is paid. */
  onChanged: () => void;
}

type Send = (client: SubscriptionCodesApi) => Promise<unknown>;

const TEST = 'subscription-subscriber-summary';
/**
 * Read at each call, so a request carries whoever is signed in when it is sent; null if nobody is.
 */
const me = () => ApplicationManager.getInstance().getUser()?.id ?? null;
/** The member herself pays, with cards of her own. */
const isOwn = () => ApplicationManager.getInstance().isApplicationModeCustomer();

/** How a membership is paid: at the counter, or by a card that is charged for each period, once. */
class MemberPayment extends ManagedComponent<MemberPaymentProps, { checkout: CheckoutCard | null }> {
  /**
   * Null until the load at mount has answered; until then a customer has no link to change the
   * card.
   */
  override state = { checkout: null as CheckoutCard | null };
  /**
   * Both sheets are part of what render returns, so pay and explain can open them through these
   * refs.
   */
  private cards = React.createRef<InstanceType<typeof PaymentMethodListSelectorComponent>>();
  private entry = React.createRef<InstanceType<typeof CVVEntryComponent>>();

  override async componentDidMount() {
    // Taken before the await and asked after it, so that an answer that is no longer current does
    // not reach the state.
    const isCurrent = this.turn('checkout');
    const checkout = await loadOrderCheckoutCard(this.props.member.subscription?.businessId);
    if (isCurrent()) this.setState({ checkout });
  }

  private handleOnPaymentMethodChange = (_: PaymentAcceptType, card: PaymentMethod | null = null) => {
    // A change takes money where something is owed, so it needs a yes first. Choosing no card goes
    // straight to change, as the question would have no card to name.
    if (card && this.props.member.isOwed()) this.askAbout(card, () => this.change(card));
    else this.change(card);
  };

  /** What is due, with the card of the membership or with one that she chooses now. */
  pay() {
    const { paymentMethod } = this.props.member;
    const { checkout } = this.state;
    // A usable card of the membership wins, and the question about it leads to retry. Otherwise an
    // online merchant opens the list, where a choice while money is owed asks about that card.
    // With neither, a dialog points to the counter.
    if (paymentMethod?.isUsableFor(checkout)) this.askAbout(paymentMethod, this.retry);
    else if (checkout?.onlineCardMerchantId) this.cards.current?.present();
    else this.props.ask({ title: texts.membership_pay_counter });
  }

  handleOnPressRetryPayment = () => {
    // Does nothing without a card, and leaves out the test against the checkout that pay makes.
    const { paymentMethod } = this.props.member;
    if (paymentMethod) this.askAbout(paymentMethod, this.retry);
  };

  /** She need not be there, so nobody takes her money by a slip of the finger. */
  private askAbout(card: PaymentMethod, charge: () => void) {
    // The member reads other words than somebody who charges her card for her; in both cases the
    // charge hangs on the positive button.
    const question = isOwn() ? texts.membership_pay_question : texts.payment_stored_card_question;
    this.props.ask({
      title: fillText(question, { amount: this.props.member.getAmount(), card: describeCard(card) }),
      buttonPositiveTitle: isOwn() ? texts.word_pay : texts.payment_stored_card_charge,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: charge,
    });
  }

  private change = (card: PaymentMethod | null) => {
    const { id } = this.props.member;
    const send: Send = client => client.updateUserSubscriptionPaymentMethod(me(), id, card?.id);
    // Repeating keeps the card that was chosen, not the one the membership has, and does not ask
    // the question a second time.
    this.charge(card, send, () => this.change(card));
  };

  private retry = () => {
    const { id, paymentMethod } = this.props.member;
    // The card goes along for explaining a failure; the request itself sends no card id.
    this.charge(paymentMethod, client => client.requestSubscriptionPayment(me(), id), this.retry);
  };

  /** Where something is due, both take money: whoever misses the answer may press again. */
  private charge(card: PaymentMethod | null, send: Send, again: () => void) {
    // A change and a retry of one membership share this name, such as "payment of membership 12",
    // because either can take money.
    const name = `payment of membership ${this.props.member.id}`;
    this.props.act(
      async () => {
        try {
          // The await keeps a rejected request inside this try; returned bare, the promise would
          // slip past the catch.
          await once(ConnectionManager.getInstance(SubscriptionCodesApi), name, null, send);
          // Null means success to the callback below, so the answer of the server is dropped.
          return null;
        } catch (failure) {
          error('MemberPayment/charge', failure);
          // Returned and not thrown, so the callback gets the failure while it still holds the
          // card and the way to repeat the request.
          return failure;
        }
      },
      failure => (failure ? this.explain(failure, card, again) : this.props.onChanged()),
    );
  }

  private explain(failure: unknown, card: PaymentMethod | null, again: () => void) {
    const { ask } = this.props;
    const missing = findMissing(failure, card, this.state.checkout);
    if (missing) {
      // The two callbacks stand after the spread, so they win over fields of the same name in what
      // is missing.
      this.entry.current?.present({ ...missing, onSuccess: again, onError: title => ask({ title }) });
      return;
    }
    // A refused payment gets its own sentence, then a blank line and the reason; other failures
    // show the reason alone.
    const isRefused = hasReference(failure, ErrorReferences.PAYMENT_AUTHORIZATION_FAILED);
    const reason = connectionErrorTitle(failure);
    ask({ title: isRefused ? `${texts.payment_authorization_error}\n\n${reason}` : reason });
  }

  override render() {
    const { member, navigation } = this.props;
    const { paymentMethod, requestCustomerId, subscription, status } = member;
    const currency = member.currency ?? subscription?.currency ?? null;
    // A customer needs an online merchant at the checkout; in the other modes the membership needs
    // a customer whose cards can be listed.
    const mayChoose = isOwn() ? this.state.checkout?.onlineCardMerchantId : requestCustomerId;
    // A membership that is canceled, or marked for it, gets no onPress below, even where a card
    // could be chosen.
    const canChange = !!mayChoose && status !== Status.CANCELED && status !== Status.MARKED_CANCELLATION;
    return (
      <>
        <CVVEntryComponent ref={this.entry} />
        <PaymentMethodListSelectorComponent
          ref={this.cards}
          currency={currency}
          navigation={navigation}
          customerId={requestCustomerId}
          sourceBusinessId={subscription?.businessId}
          checkout={this.state.checkout}
          onPress={this.handleOnPaymentMethodChange}
        />
        <Section
          title={texts.member_pays}
          link={texts.payment_method_change}
          onPress={canChange ? () => this.cards.current?.present() : undefined}
          testID={`${TEST}-update-payment-method`}
        >
          {paymentMethod ? (
            <PaymentMethodSimpleComponent paymentMethod={paymentMethod} testID={`${TEST}-control-1-1`} />
          ) : (
            <PaymentPresentSimpleComponent currency={currency} testID={`${TEST}-control-2-2`} />
          )}
        </Section>
      </>
    );
  }
}

export default withAppearance(MemberPayment);
