import { User } from '@/models/accounts/User';
import { Business } from '@/models/business/Business';
import { BusinessCategory } from '@/models/business/BusinessCategory';
import type { Json } from '@/models/Model';
import { Order, type OrderStatus, type PaymentAcceptType } from '@/models/orders/Order';
import { OrderPaymentBill } from '@/models/orders/OrderPaymentBill';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import { type OrderTotals, readOrderTotals } from '@/models/orders/OrderTotals';
import { Service } from '@/models/orders/Service';
import type { EbtAccountType } from '@/models/payments/TransactionTender';
import type { CashDiscountState } from '@/models/prices/CashDiscountSetting';
import type { TaxConfigurationOverride } from '@/models/prices/TaxSetting';
import { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import { ApiCore, type Id } from './core/ApiCore';
import { at, atOwner } from './core/address';
import { listOrNone, nothing, one, simple } from './core/answers';
import { atCounter } from './core/once';
import { buildOrderPayload, hydrated, ORDER_HYDRATE_MODE } from './orderRecord';
import type { tipEntries } from './tips';
import { url } from './urls/orders';

/** What a sale took in cash: the amount that counts, and what the customer handed over. */
export interface LiteCash {
  amount: number;
  tendered: number;
  /** What the customer gave on top; it is part of the amount. */
  tips?: ReturnType<typeof tipEntries>;
  /** Of a saved order that several share, what this guest pays for. */
  paymentBillId?: number;
}

/**
 * The lines of one payer. Each has the id of the order's line, or of the appointment, that it stands for; its price and
 * quantity (of an appointment, its total) tell how much of it the payer takes.
 */
interface PayerLines {
  products: object[];
  services: object[];
}

export interface OrderSplit {
  orderId: number;
  /** The first payer keeps what nobody else takes. */
  bills: PayerLines[];
}

/** Plain amounts; what they leave of the order becomes a last bill. */
interface OrderAmountSplit {
  orderId: number;
  amounts: { cardAmount: number; cashAmount: number; ebtAccountType?: EbtAccountType | null }[];
  ebtAccountType?: EbtAccountType | null;
}

interface TimeRange {
  startAt: Date;
  endAt: Date;
}

interface CustomerHome {
  quickpicks: { users: User[]; businesses: Business[] };
  categories: BusinessCategory[];
  orders: Order[];
  subscriptionSubscribers: SubscriptionSubscriber[];
}

const readBills = (answer: any) => ({ bills: listOrNone(OrderPaymentBill, 'bills')(answer?.data ?? answer) });

const readRanges = (ranges: Json[] | null | undefined): TimeRange[] =>
  (ranges ?? []).map(({ startAt, endAt }) => ({ startAt: new Date(startAt), endAt: new Date(endAt) }));

const loyaltyCredit = (order: Order) => {
  const amount = Number(order.loyaltyCreditApplyAmount ?? 0);
  return amount > 0 ? { loyaltyCreditAmount: amount } : {};
};

/** Builds, totals, splits and merges the orders of a business or professional. */
export class OrdersApi extends ApiCore {
  buildOrderPayload(order: Order) {
    return buildOrderPayload(order);
  }

  getOrderHydrateMode() {
    return ORDER_HYDRATE_MODE;
  }

  createOrder(
    userId: Id,
    order: Order,
    orderStatus: OrderStatus | null = null,
    requestTaxReceipt = false,
    skipLastMinuteBuffer = false,
    calendarEventId: number | null = null,
  ): Promise<Order> {
    const query = {
      ...hydrated,
      ...(Number(calendarEventId) > 0 ? { calendarEventId } : {}),
    };
    return this.saveOrder(order, orderStatus, skipLastMinuteBuffer, { requestTaxReceipt }, body =>
      this.post(at(url.ORDER_CREATE, { userId }), body, one(Order), { query, ...atCounter }),
    );
  }

  editOrder(
    userId: Id,
    orderId: Id,
    order: Order,
    orderStatus: OrderStatus | null = null,
    skipLastMinuteBuffer = false,
  ): Promise<Order> {
    return this.saveOrder(order, orderStatus, skipLastMinuteBuffer, { keepEntitiesIds: true }, body =>
      this.put(at(url.ORDER_UPDATE, { userId, orderId }), body, one(Order), { query: hydrated, ...atCounter }),
    );
  }

  /** The order takes the status asked for, and gets its own back when saving fails. */
  private async saveOrder(
    order: Order,
    orderStatus: OrderStatus | null,
    skipLastMinuteBuffer: boolean,
    extra: Json,
    send: (body: Json) => Promise<Order>,
  ) {
    const previous = order.orderStatus;
    order.orderStatus = orderStatus;
    try {
      return await send({
        ...buildOrderPayload(order),
        ...extra,
        ...loyaltyCredit(order),
        ...(skipLastMinuteBuffer === true ? { skipLastMinuteBuffer } : {}),
      });
    } catch (failure) {
      order.orderStatus = previous;
      throw failure;
    }
  }

  editOrderAtCheckout(
    userId: Id,
    orderId: Id,
    order: Order,
    cashDiscountState: CashDiscountState | null = null,
    taxConfigurationOverride: TaxConfigurationOverride | null = null,
  ) {
    const body = { ...buildOrderPayload(order), cashDiscountState, taxConfigurationOverride };
    return this.put(at(url.ORDER_UPDATE_AT_CHECKOUT, { userId, orderId }), body, one(Order));
  }

  editOrderCustomerAtCheckout(userId: Id, orderId: Id, requestUserId: Id, requestCustomerId: Id) {
    const body = { requestUserId, requestCustomerId };
    return this.put(at(url.ORDER_CHECKOUT_CUSTOMER, { userId, orderId }), body, one(Order));
  }

  updateOrderProducts(userId: Id, orderId: Id, products: readonly OrderProduct[] | null) {
    const body = { products: (products ?? []).map(({ itemId, quantity }) => ({ itemId, quantity })) };
    return this.post(at(url.ORDER_PRODUCTS_UPDATE, { userId, orderId }), body, one(Order));
  }

  updateOrderPaymentMethod(userId: Id, orderId: Id, paymentAcceptType: PaymentAcceptType, paymentMethodId: Id) {
    const body = { paymentAcceptType, paymentMethodId };
    return this.post(at(url.ORDER_PAYMENT_METHOD_UPDATE, { userId, orderId }), body, one(Order));
  }

  /** A finished sale with its payment, in one call that can be repeated under the same id. */
  liteCheckout(
    userId: Id,
    clientCheckoutId: string,
    terminalId: Id,
    order: Order,
    amount: number,
    payload: unknown,
    cash: LiteCash | null,
    surcharge = 0,
    /**
     * How the total was worked out: whether prices had their taxes in them, and whether by the simple till, which knows no
     * discounts and no taxes on the whole.
     */
    told: { taxIncluded?: boolean; simple?: boolean } = {},
    /** What a card has paid at a terminal of another system. */
    elsewhere = 0,
  ) {
    const payment = {
      amount,
      surcharge,
      cashDiscount: false,
      payload,
      tips: [],
      skippedTotal: null,
      signatureBase64: null,
      paymentBillId: null,
      forced: false,
    };
    const body = {
      clientCheckoutId,
      terminalId,
      // What its kitchen was told while nobody could be asked.
      order: { ...buildOrderPayload(order), kitchenTickets: order.kitchenTickets },
      payment: amount > 0 ? payment : null,
      cash,
      elsewhere,
      ...told,
    };
    return this.withKey(clientCheckoutId).post(at(url.ORDER_LITE_CHECKOUT, { userId }), body, one(Order), {
      query: hydrated,
      ...atCounter,
    });
  }

  /** Opens a completed order for editing. */
  updateOrderInProgress(userId: Id, orderId: Id) {
    return this.put(at(url.ORDER_IN_PROGRESS, { userId, orderId }), {}, nothing);
  }

  updateOrderComplete(userId: Id, orderId: Id) {
    return this.put(at(url.ORDER_COMPLETE, { userId, orderId }), {}, nothing);
  }

  assignOrderRevenueCenter(userId: Id, orderId: Id, revenueCenterId: Id) {
    const body = { revenueCenterId };
    return this.put(at(url.ORDER_REVENUE_CENTER, { userId, orderId }), body, nothing);
  }

  // Totals -------------------------------------------------------------------------------------------------------------

  mapOrderTotalsFromResponse(answer: Json): OrderTotals {
    return readOrderTotals(answer);
  }

  retrieveOrderTotals(userId: Id, order: Order) {
    const details = { ...atCounter, spare: true };
    return this.post(at(url.ORDER_TOTALS, { userId }), buildOrderPayload(order), readOrderTotals, details);
  }

  retrieveOrderCashDiscountTotals(userId: Id, orderId: Id) {
    return this.get(at(url.ORDER_CASH_DISCOUNT_TOTALS, { userId, orderId }), readOrderTotals);
  }

  previewBillCashDiscountTotals(userId: Id, orderId: Id, billId: Id) {
    return this.get(at(url.ORDER_BILL_PREVIEW_CASH_DISCOUNT_TOTALS, { userId, orderId, billId }), readOrderTotals);
  }

  // Splits, bills and merges -------------------------------------------------------------------------------------------

  splitOrder(userId: Id, split: OrderSplit) {
    const address = at(url.ORDER_SPLIT, { userId });
    return this.post(address, split, answer => {
      const { originalOrder, newOrders } = answer?.data ?? answer;
      return { originalOrder: one(Order)(originalOrder), newOrders: (newOrders ?? []).map(one(Order)) as Order[] };
    });
  }

  splitOrderPayment(userId: Id, split: OrderSplit) {
    return this.post(at(url.ORDER_SPLIT_PAYMENT, { userId }), split, readBills);
  }

  splitOrderPaymentAmount(userId: Id, split: OrderAmountSplit) {
    return this.post(at(url.ORDER_SPLIT_PAYMENT_AMOUNT, { userId }), split, readBills);
  }

  retrieveOrderPaymentBills(userId: Id, orderId: Id): Promise<OrderPaymentBill[]> {
    const address = at(url.ORDER_BILLS, { userId, orderId });
    return this.get(address, ({ bills }) => (Array.isArray(bills) ? bills.map(one(OrderPaymentBill)) : []));
  }

  deleteOrderPaymentBills(userId: Id, orderId: Id) {
    return this.delete(at(url.ORDER_BILLS_DELETE, { userId, orderId }), simple);
  }

  mergeOrders(userId: Id, businessId: Id, orderId: Id, orderIds: readonly Id[]) {
    return this.post(atOwner(url.ORDER_MERGE_USERS, { userId, businessId, orderId }), { orderIds }, one(Order));
  }

  /** Moves lines of one order into another: products with the units that go, and whole appointments. */
  sendOrderProducts(
    userId: Id,
    businessId: Id,
    orderId: Id,
    targetOrderId: Id,
    products: readonly { id: number; quantity: number }[],
    services: readonly { id: number }[],
  ) {
    const address = atOwner(url.ORDER_SEND_PRODUCTS_USERS, { userId, businessId, orderId });
    return this.post(address, { targetOrderId, products, services }, one(Order));
  }

  // Appointments and the customer's home -------------------------------------------------------------------------------

  createAdditionalService(userId: Id, serviceId: Id, itemId: Id, quantity: number) {
    const address = at(url.ORDER_SERVICE_ADDITIONAL_CREATE, { userId, serviceId });
    return this.post(address, { itemId, quantity }, one(Service));
  }

  deleteAdditionalService(userId: Id, serviceId: Id, serviceItemId: Id) {
    return this.delete(at(url.ORDER_SERVICE_ADDITIONAL_DELETE, { userId, serviceId, serviceItemId }), one(Service));
  }

  /** When a professional is free, and what is booked already. */
  retrieveAvailabilities(
    userId: Id,
    businessId: Id,
    startAt: Date,
    endAt: Date,
    skipOrderIds: readonly Id[] = [],
    skipCalendarEventId: number | null = null,
  ) {
    const body = {
      userId,
      startAt: startAt.toISOString(),
      endAt: endAt.toISOString(),
      skipOrderIds,
      ...(Number(skipCalendarEventId) > 0 ? { skipCalendarEventId } : {}),
      ...(businessId ? { businessId } : {}),
    };
    const address = at(url.ORDER_AVAILABILITIES, {});
    return this.post(address, body, answer => ({
      availabilities: readRanges(answer.availabilities),
      reservations: readRanges(answer.reservations),
      /** Of the clocks where one comes to. */
      timezone: (answer.timezone ?? null) as string | null, // assumed
    }));
  }

  retrieveUserCustomerlHome(userId: Id, latitude: number | null, longitude: number | null): Promise<CustomerHome> {
    const address = at(url.USER_HOME_CUSTOMER, {
      userId: userId || 'me',
      latitude: latitude ?? '',
      longitude: longitude ?? '',
    });
    return this.get(address, ({ quickpicks, categories, orders, subscriptionSubscribers }) => ({
      quickpicks: {
        users: quickpicks.users.map(one(User)),
        businesses: quickpicks.businesses.map(one(Business)),
      },
      categories: (categories.map(one(BusinessCategory)) as BusinessCategory[]).sort((a, b) =>
        (a.getName() ?? '').localeCompare(b.getName() ?? ''),
      ),
      orders: (orders ?? []).map(one(Order)),
      subscriptionSubscribers: (subscriptionSubscribers ?? []).map(one(SubscriptionSubscriber)),
    }));
  }
}
