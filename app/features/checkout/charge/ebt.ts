import type { OrderPaymentBill } from '@/models/orders/OrderPaymentBill';
import { EbtAccountType } from '@/models/payments/TransactionTender';

/** A bill that only food or cash benefits may pay. */
export const isEbtBill = (bill: OrderPaymentBill | null) => !!bill?.ebtAccountType;
export const isSnapBill = (bill: OrderPaymentBill | null) => bill?.ebtAccountType === EbtAccountType.SNAP;
export const isBenefitBill = (bill: OrderPaymentBill | null) => bill?.ebtAccountType === EbtAccountType.BENEFIT;
