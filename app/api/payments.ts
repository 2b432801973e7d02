/*
 * Reports collected payments to the server, charges stored or just-read cards, and handles the
 * costs, cash discount and tip settings. The payment reports are built alike: a method puts its
 * own fields beside the discount, the skipped total and the tips, `paymentTail` adds the split
 * share and the payment request if there are any, and `reportPayment` posts the whole and reads an
 * Order back. Recovering a card sale leaves that path and answers with a Transaction. Reading and
 * writing the cash discount setting are tied together by one shared key.
 */
import { CostTier } from '@/models/catalog/CostTier';
import type { Json } from '@/models/Model';
import { Order } from '@/models/orders/Order';
import { Transaction } from '@/models/payments/Transaction';
import type { EbtAccountType, TransactionTenderType } from '@/models/payments/TransactionTender';
import { CashDiscountSetting } from '@/models/prices/CashDiscountSetting';
import { TipSetting } from '@/models/prices/TipSetting';
import { ApiCore, type Id } from './core/ApiCore';
import { type Address, at, atOwner } from './core/address';
import { nothing, one } from './core/answers';
import { atCounter } from './core/once';
import { hydrated } from './orderRecord';
import { type TipInput, tipEntries } from './tips';
import { url } from './urls/payments';

/** One part of a payment as the checkout holds it. */
export interface TenderInput {
  type: TransactionTenderType;
  /**
   * Goes out as `amount`, unconverted, so it must already be in the unit that the server expects.
   */
  value: number;
  terminalTransactionId?: number | string | null;
  customTypeId?: number | null;
  customTypeName?: string | null;
  /** Taken on a terminal that the application does not drive. */
  cardExternalTerminal?: boolean | null;
}

/**
 * The custom type is sent as null when absent, while terminalTransactionId is passed through
 * untouched and so vanishes from the JSON when undefined. The external flag needs a strict true:
 * false, null and undefined all leave its key out.
 */
export const tenderEntry = (tender: TenderInput) => ({
  type: tender.type,
  amount: tender.value,
  terminalTransactionId: tender.terminalTransactionId,
  customTypeId: tender.customTypeId ?? null,
  customTypeName: tender.customTypeName ?? null,
  ...(tender.cardExternalTerminal === true ? { cardExternalTerminal: true } : {}),
});

/** Which share of a split order is paid, and which request for payment this settles. */
const paymentTail = (paymentBillId: Id, paymentRequestId: string | null | undefined) => {
  // Trimming first makes a blank id count as none: ' r1 ' is sent as 'r1', and a string of spaces
  // not at all. The bill below is compared with null instead of tested for truth, so an id of 0
  // would still be sent.
  const request = paymentRequestId?.trim();
  return {
    ...(paymentBillId == null ? {} : { paymentBillId }),
    ...(request ? { paymentRequestId: request } : {}),
  };
};

/**
 * updateCashDiscountSettings passes this as `changes` and retrieveCashDiscountSetting as `keep`,
 * so both must build it the same way: business 12 gives 'cash discount 12', no business gives
 * 'cash discount own'.
 */
const cashDiscountOf = (businessId: Id) => `cash discount ${businessId || 'own'}`;

/** Reports what a point of sale has collected; each report answers with the order as the server now holds it. */
export class PaymentsApi extends ApiCore {
  /**
   * `patience` is spread into the request options whole. Without it `atCounter` applies; an empty
   * object replaces that default, and the call then sets no time limit of its own.
   */
  private reportPayment(address: Address, report: Json, patience: { timeout?: number } = atCounter) {
    return this.post(address, report, one(Order), { query: hydrated, ...patience });
  }

  /**
   * Takes no single amount, unlike the loyalty, gift card and credit reports: each tender carries
   * its own. `change` travels as a separate figure and is not subtracted from them.
   */
  cashPaymentReceived(
    userId: Id,
    orderId: Id,
    tenders: readonly TenderInput[],
    change: number,
    cashDiscount: boolean,
    skippedTotal: number,
    tips: readonly TipInput[],
    paymentBillId?: Id,
    paymentRequestId?: string | null,
  ) {
    return this.reportPayment(at(url.ORDER_SERVICE_CASH_PAYMENT_RECEIVE, { userId, orderId }), {
      cashDiscount,
      skippedTotal,
      change,
      tenders: tenders.map(tenderEntry),
      tips: tipEntries(tips),
      ...paymentTail(paymentBillId, paymentRequestId),
    });
  }

  loyaltyCreditPaymentReceived(
    userId: Id,
    orderId: Id,
    amount: number,
    cashDiscount: boolean,
    skippedTotal: number,
    tips: readonly TipInput[],
    paymentBillId?: Id,
    paymentRequestId?: string | null,
  ) {
    return this.reportPayment(at(url.ORDER_SERVICE_LOYALTY_CREDIT_PAYMENT_RECEIVE, { userId, orderId }), {
      cashDiscount,
      skippedTotal,
      amount,
      tips: tipEntries(tips),
      ...paymentTail(paymentBillId, paymentRequestId),
    });
  }

  giftCardPaymentReceived(
    userId: Id,
    orderId: Id,
    amount: number,
    cashDiscount: boolean,
    skippedTotal: number,
    tips: readonly TipInput[],
    platformCardId: Id,
    paymentBillId?: Id,
    paymentRequestId?: string | null,
  ) {
    return this.reportPayment(at(url.ORDER_SERVICE_GIFT_CARD_PAYMENT_RECEIVE, { userId, orderId }), {
      cashDiscount,
      skippedTotal,
      amount,
      platformCardId,
      tips: tipEntries(tips),
      ...paymentTail(paymentBillId, paymentRequestId),
    });
  }

  /**
   * `paymentBillId` stands before the signature here but after it in cardPaymentReceive, so
   * arguments cannot be copied from one call to the other by position.
   */
  clientCreditPaymentReceived(
    userId: Id,
    orderId: Id,
    amount: number,
    cashDiscount: boolean,
    skippedTotal: number,
    tips: readonly TipInput[],
    creditProfileId: Id,
    paymentBillId?: Id,
    signatureBase64: string | null = null,
    paymentRequestId?: string | null,
  ) {
    return this.reportPayment(at(url.ORDER_SERVICE_CLIENT_CREDIT_PAYMENT_RECEIVE, { userId, orderId }), {
      cashDiscount,
      skippedTotal,
      amount,
      creditProfileId,
      signatureBase64: signatureBase64 || null,
      tips: tipEntries(tips),
      ...paymentTail(paymentBillId, paymentRequestId),
    });
  }

  /** A card payment that a terminal has taken; its own record of it is the `payload`. */
  cardPaymentReceive(
    userId: Id,
    orderId: Id,
    terminalId: Id,
    cashDiscount: boolean,
    skippedTotal: number,
    tips: readonly TipInput[],
    amount: number,
    payload: unknown = null,
    signatureBase64: string | null = null,
    paymentBillId?: Id,
    ebtAccountType?: EbtAccountType | null,
    surcharge = 0,
    paymentRequestId?: string | null,
  ) {
    // An empty signature or account type is sent as null, so that there is one form of none.
    // `surcharge` travels beside `amount` and is not added to it: 100 with a surcharge of 3 goes
    // out as amount 100 and surcharge 3.
    const body = {
      amount,
      surcharge,
      cashDiscount,
      skippedTotal,
      payload,
      signatureBase64: signatureBase64 || null,
      ebtAccountType: ebtAccountType || null,
      tips: tipEntries(tips),
      ...paymentTail(paymentBillId, paymentRequestId),
    };
    return this.reportPayment(at(url.ORDER_SERVICE_CARD_PAYMENT_RECEIVE, { userId, orderId, terminalId }), body);
  }

  /** Charges a stored payment method, or the card that a reader has just read. */
  orderRequestPaymentCompletion(
    userId: Id,
    orderId: Id,
    cashDiscount: boolean | undefined,
    skippedTotal: number,
    tips: readonly TipInput[],
    paymentBillId?: Id,
    arqc?: string | null,
    paymentMethodId?: number | null,
  ) {
    // Optional keys appear only when they carry something: `arqc` when it is not empty,
    // `paymentMethodId` when it is above 0. Number(null) is 0 and Number(undefined) is NaN, and
    // neither passes `> 0`, so a missing id drops out. This method takes no payment request, hence
    // the null given to paymentTail.
    const report = {
      cashDiscount: cashDiscount ?? false,
      skippedTotal,
      tips: tipEntries(tips),
      ...paymentTail(paymentBillId, null),
      ...(arqc ? { arqc } : {}),
      ...(Number(paymentMethodId) > 0 ? { paymentMethodId } : {}),
    };
    // A bank may take longer than a till's cloud.
    return this.reportPayment(at(url.ORDER_PAYMENT_CAPTURE, { userId, orderId }), report, {});
  }

  /** A card sale found in the terminal's history after an interruption. */
  recoverHistorySale(userId: Id, orderId: Id, terminalId: Id, amount: number, payload: unknown) {
    // Posted directly rather than through reportPayment, because the answer is read as a
    // Transaction and not as an Order; `atCounter` is therefore not applied either.
    const address = at(url.ORDER_SERVICE_CARD_PAYMENT_RECOVER_HISTORY, { userId, orderId, terminalId });
    return this.post(address, { amount, payload }, one(Transaction));
  }

  applyRecoveredHistoryPayment(userId: Id, businessId: Id, transactionId: Id) {
    // The address names the transaction, which must already exist on the server; the body stays
    // empty.
    const address = atOwner(url.PAYMENTS_USER_TRANSACTION_APPLY_RECOVERED, { userId, businessId, transactionId });
    return this.post(address, {}, one(Transaction));
  }

  addServiceTip(userId: Id, serviceId: Id, amount: number) {
    return this.put(at(url.ORDER_SERVICE_TIP, { userId, serviceId }), { amount }, nothing);
  }

  // Settings: written for the user, read for the business, when both are given --------------------------------------

  retrieveOrderCosts(userId: Id, businessId: Id) {
    return this.get(atOwner(url.ORDER_COSTS_BUSINESS, { userId, businessId }), one(CostTier));
  }

  updateCashDiscountSettings(userId: Id, businessId: Id, rate: number, processingRate: number | null) {
    const address = atOwner(url.ORDER_CASH_DISCOUNT_USER, { userId, businessId });
    // Must come from the same businessId as the address, or the write would be tied to the setting
    // of another business.
    const changes = cashDiscountOf(businessId);
    return this.post(address, { rate, processingRate }, one(CashDiscountSetting), { changes });
  }

  retrieveCashDiscountSetting(userId: Id, businessId: Id) {
    const address = atOwner(url.ORDER_CASH_DISCOUNT_BUSINESS, { userId, businessId });
    return this.get(address, one(CashDiscountSetting), { keep: cashDiscountOf(businessId) });
  }

  updateTipSettings(userId: Id, businessId: Id, rate1: number, rate2: number, rate3: number, rate4: number) {
    const address = atOwner(url.ORDER_TIP_SETTING_USER, { userId, businessId });
    // All four rates are sent on each call, so changing one means passing the other three as well.
    return this.post(address, { rate1, rate2, rate3, rate4 }, one(TipSetting));
  }

  retrieveTipSetting(userId: Id, businessId: Id) {
    return this.get(atOwner(url.ORDER_TIP_SETTING_BUSINESS, { userId, businessId }), one(TipSetting));
  }
}
