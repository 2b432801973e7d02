/*
 * Shows how an order is meant to be paid and lets that be changed before any payment exists.
 * canChangePaymentMethod decides whether the component is used at all; the order page shows its
 * payments otherwise. The component then splits by app mode: the customer gets the choice in
 * place, the team a section that opens a list of cards. Neither branch saves anything: the chosen
 * type and card go to onChange, and the new method appears when the order comes back through the
 * props.
 */
import React from 'react';
import PaymentChoice from '@/features/ordering/PaymentChoice';
import PaymentMethodSimpleComponent from '@/features/payments/PaymentMethodSimpleComponent';
import PaymentMethodListSelectorComponent from '@/features/savedCards/PaymentMethodListSelectorComponent';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRequest } from '@/foundation/texts/orders/orderRequest';
import { paymentMethods } from '@/foundation/texts/payments/paymentMethods';
import { savedCards } from '@/foundation/texts/payments/savedCards';
import { type Order, OrderStatus, PaymentAcceptType } from '@/models/orders/Order';
import type { PaymentMethod } from '@/models/payments/PaymentMethod';
import type { Navigation } from '@/shell/navigation/navigate';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import FactRow from '@/ui/lists/FactRow';
import Section from '@/ui/parts/Section';

const texts = textsOf(orderRequest, paymentMethods, savedCards);

/**
 * A function, not a constant, so that the mode is asked for at each use and a switch of mode takes
 * effect.
 */
const isCustomer = () => ApplicationManager.getInstance().isApplicationModeCustomer();

/** A till takes no cash for an order that is to be paid online: somebody has to say that the customer pays in person.
 * She herself may choose until something is paid. */
export const canChangePaymentMethod = (order: Order) =>
  (order.paymentAcceptType === PaymentAcceptType.ONLINE || isCustomer()) &&
  !order.isPaid() &&
  order.orderStatus !== OrderStatus.CANCELED &&
  !order.transactions?.length;

interface OrderPaymentMethodProps {
  order: Order;
  navigation: Navigation;
  /**
   * The card is left out when the chosen type needs none, as for paying in person.
   */
  onChange: (acceptType: PaymentAcceptType, card?: PaymentMethod) => void;
}

/** With which card the customer means to pay, and the way to another one or to the counter. */
class OrderPaymentMethod extends BaseComponent<OrderPaymentMethodProps> {
  /**
   * Used by the team's branch only; the customer's choice needs no sheet of its own here.
   */
  private cards = React.createRef<InstanceType<typeof PaymentMethodListSelectorComponent>>();

  override render() {
    const { order, navigation, onChange } = this.props;
    const { currency, requestCustomerId, businessId, userId } = order;
    // May be empty. The team then sees a row saying that no method is set, and can still open the
    // list.
    const method = order.displayPaymentMethod();
    // The note depends on what was ordered: one service is enough for the wording about a visit,
    // and with a count of 0 it speaks of goods. A null card becomes undefined, as onChange knows a
    // missing card only in that form.
    if (isCustomer())
      return (
        <PaymentChoice
          businessId={businessId}
          userId={userId}
          currency={currency}
          card={method}
          isChosen
          order={order}
          note={order.getServiceCount() ? texts.order_request_card_visit : texts.order_request_card_goods}
          navigation={navigation}
          onChange={(acceptType, card) => onChange(acceptType, card ?? undefined)}
          testID="order-detail-update-payment-method"
        />
      );
    // The list is filled for the customer and the seller of this order, not for whoever is using
    // the app. It stays mounted beside the section, whose link opens it through the ref.
    return (
      <>
        <PaymentMethodListSelectorComponent
          ref={this.cards}
          currency={currency}
          navigation={navigation}
          customerId={requestCustomerId}
          sourceBusinessId={businessId}
          sourceUserId={userId}
          onPress={onChange}
        />
        <Section
          title={texts.payment_method_title}
          link={texts.payment_method_change}
          onPress={() => this.cards.current?.present()}
          testID="order-detail-update-payment-method"
        >
          {method ? (
            <PaymentMethodSimpleComponent paymentMethod={method} testID="order-detail-payment-method" />
          ) : (
            <FactRow icon="credit-card-off-outline" label={texts.payment_method_empty} value="" />
          )}
        </Section>
      </>
    );
  }
}

export default withAppearance(OrderPaymentMethod);
