/*
 * Turns accepting, declining, cancelling and rescheduling an order into requests that the page
 * runs. Accepting and declining meet in one private method around decideOrder, while cancelling
 * and ready times go to actions of their own. Where a reason or a pickup time is wanted, a sheet
 * is presented through a ref and the request starts in its onConfirm, so the sheets have to be
 * mounted first: with an empty ref the tap does nothing.
 */
import React from 'react';
import CancellationReasonComponent from '@/features/orders/CancellationReasonComponent';
import { cancelOrder } from '@/features/orders/cancelOrder';
import { decideOrder, promiseReady } from '@/features/orders/orderActions';
import UberEatsApprovalComponent from '@/features/orders/UberEatsApprovalComponent';
import { textsOf } from '@/foundation/texts/Localization';
import { order as orderTexts } from '@/foundation/texts/orders/order';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { type Order, OrderState } from '@/models/orders/Order';
import type { OrderPage } from './OrderPage';

const texts = textsOf(orderTexts, orderRecords);

type Decision = Parameters<typeof decideOrder> extends [Order, ...infer Rest] ? Rest : never;

/** Whether an order is taken on or called off, for which reason, and when it will be ready. */
export class OrderDecisions {
  /**
   * Shared by declining and cancelling, which each bring their own texts and onConfirm when they
   * present it.
   */
  private reason = React.createRef<InstanceType<typeof CancellationReasonComponent>>();
  private pickup = React.createRef<InstanceType<typeof UberEatsApprovalComponent>>();

  constructor(
    private readonly page: OrderPage,
    /** Guests who are there are told face to face: nobody asks for a reason to send them. */
    private readonly isFaceToFace = () => false,
  ) {}

  private decide(order: Order, ...decision: Decision) {
    this.page.run(async () => {
      const decided = await decideOrder(order, ...decision);
      // Asks the order as it was before the decision, because the decided one may have moved on to
      // another state. Approving an order in PENDING_ATTACHMENT_APPROVAL that still needs payment
      // goes on to collect, with true for a transfer already made.
      const isTransferSeen = order.orderState === OrderState.PENDING_ATTACHMENT_APPROVAL && decision[0] === 'approved';
      if (isTransferSeen && decided.needPayment()) this.page.collect(decided, true);
      return decided;
    });
  }

  accept(order: Order) {
    // Orders of an external provider need a pickup time first, which goes in as the fourth
    // argument; the third is the place of the reason and stays undefined.
    if (!order.isExternalProviderOrder()) return this.decide(order, 'approved');
    this.pickup.current?.present({
      title: texts.order_pickup_when,
      confirmButtonTitle: texts.order_accept,
      order,
      onConfirm: promise => this.decide(order, 'approved', undefined, promise),
    });
  }

  decline(order: Order) {
    // Any state but PENDING_REQUEST_APPROVAL gets the plain confirmation, so no reason is sent
    // with it.
    const isReceipt = order.orderState !== OrderState.PENDING_REQUEST_APPROVAL;
    if (isReceipt || this.isFaceToFace())
      return this.page.confirm(
        isReceipt ? texts.order_decline_receipt : texts.order_decline_reason_title,
        texts.order_decline,
        () => this.decide(order, 'decline'),
      );
    this.reason.current?.present({
      title: texts.order_decline_reason_title,
      message: texts.order_decline_reason_message,
      confirmButtonTitle: texts.order_decline,
      order,
      onConfirm: reason => this.decide(order, 'decline', reason),
    });
  }

  cancel(order: Order) {
    this.reason.current?.present({
      title: texts.order_cancel_reason_title,
      message: texts.order_cancel_text,
      confirmButtonTitle: texts.order_cancel,
      order,
      onConfirm: reason => this.page.run(() => cancelOrder(order, reason)),
    });
  }

  /** Another time for the rider of a delivery provider. */
  changeReadyTime(order: Order) {
    this.pickup.current?.present({
      title: texts.order_pickup_when,
      confirmButtonTitle: texts.order_ready_change,
      mode: 'updateReadyTime',
      order,
      onConfirm: ({ readyForPickupTime }) => this.page.run(() => promiseReady(order, readyForPickupTime)),
    });
  }

  markReady(order: Order) {
    this.page.run(() => promiseReady(order, new Date()), texts.order_ready_said);
  }

  /** Have to stand on the page once. */
  renderSheets = () => (
    <>
      <CancellationReasonComponent ref={this.reason} />
      <UberEatsApprovalComponent ref={this.pickup} />
    </>
  );
}
