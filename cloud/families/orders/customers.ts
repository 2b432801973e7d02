/*
 * Lists, field by field, what customers may read of orders, visits, payments, bills and totals.
 * Small lists are built first and nested into larger ones, up to orderFields, which holds nearly
 * all of them; as these are constants evaluated from top to bottom, a part has to stand above
 * whatever uses it. Most lists are fixed, but that of the customer is a function which decides by
 * who is reading. The list for people with a link is derived from the one for orders, with some
 * parts replaced by shorter ones.
 */
import { addressFields, businessFields, personFields, phoneNumberFields } from '../../identity/people';
import { shown } from '../../rest/shown';
import { discountFields, itemFields } from '../catalog/customers';

/** What customers read of their orders, appointments and payments. */

const taxDetails = shown('id name rate fixed amount category');
const cashDiscountSettingDetails = shown('id rate enabled');
/** How she can be reached is for the person herself, whoever else has her order. */
const customer = ({ referenceUserId }: Record<string, unknown>, readerId: number) =>
  referenceUserId === readerId
    ? shown('id type fullName email', { phoneNumber: phoneNumberFields })
    : shown('id type fullName');

/**
 * A discount can come directly, through a coupon or through a reward, and reads the same in all
 * three. The coupon's code is not listed, so an order does not give it away.
 */
export const relatedDiscounts = shown('id orderId couponId discountId platformCardId loyaltyRewardId', {
  discount: discountFields,
  coupon: shown('id name type discountId', { discount: discountFields }),
  loyaltyReward: shown('id name description pointsRequired', { discount: discountFields }),
});

/**
 * Woven into the lists of orders, visits, lines, bills and totals, so a name added here becomes
 * readable in all of them.
 */
const amounts = 'subtotal discount tax tip total';
/**
 * Used twice: spread flat into totalsFields, and nested as calculations within an order.
 */
const calculation = shown(
  `${amounts} subtotalCash subtotalCard discountCash discountCard taxCash taxCard totalCard cashTotal
  platformFee collectionFee cashDiscount skippedTotal snapTotal`,
  { taxDetails, cashDiscountSettingDetails },
);
export const totalsFields = {
  ...calculation,
  relatedDiscounts,
  servicesTotals: shown('id reference', { totals: shown(amounts), serviceItems: shown('itemId price') }),
};

/**
 * Products of an order and items of a visit share this list and lineParts, so a change shows up in
 * both.
 */
const line = `id itemId itemCategoryId type name description reference orderReference resourceUrl currency price
  quantity duration notes status requiresPreparation snapEligible customPricing customPrice createdAt ${amounts}`;
const lineParts = {
  item: itemFields,
  modifiersDetails: shown('itemModifierGroupId itemModifierGroupName itemModifierId name price quantity isWay'),
};

/**
 * Here customer is the function from above, so phone and email depend on the reader. The status
 * changes leave out who made them and from where, though changeStatus records both.
 */
export const serviceFields = shown(
  `id orderId reference type status businessId professionalUserId requestUserId customerId reservationDate startAt
  endAt delayedMinutes timezone currency createdAt paymentStatus paymentAcceptType ${amounts}`,
  {
    address: addressFields,
    customer,
    relatedPersonCustomer: shown('id fullName'),
    requestUser: personFields,
    professionalUser: personFields,
    serviceItems: shown(line, lineParts),
    serviceStatusChanges: shown('status reason createdAt'),
  },
);

/**
 * Of the terminal's answer only the last digits and the masked number are listed. The order is a
 * short list of its own, because orderFields already contains these payments and the two would
 * otherwise need each other.
 */
export const paymentFields = shown(
  `id orderId orderPaymentBillId type status state currency amount subtotal tax tips surcharge change refundedAmount
  cancellationProtection originalTransactionId createdAt`,
  {
    tenders: shown('id type amount currency customTypeName cardExternalTerminal createdAt', {
      processorTerminalTransaction: shown('last4 maskedCardNumber'),
    }),
    order: shown('id reference sequence type orderStatus paymentStatus total currency createdAt'),
    business: businessFields,
    principalUser: personFields,
  },
);

export const billFields = shown(
  `id orderId status ebtAccountType collectionFee platformFee skippedTotal cashDiscountTotal cashTotal paid ${amounts}`,
  { taxDetails },
);

/**
 * Internal fields stay out by not being named; sellerUserId, for one, is missing here.
 */
export const orderFields = shown(
  `id type behavior reference sequence businessId userId requestUserId requestCustomerId addressId currency notes
  orderStatus orderState keeperUserId paymentStatus paymentSplit paymentLinks paymentAcceptType paymentMethodId orderRefunds
  hasTransactions taxReceiptSequence attachments cancellationReasonType cancellationReasonComment readyForPickupTime pickupInstructions
  collectionFee platformFee surcharge cashTotal cashDiscount cashDiscountTotal allowCashDiscount skippedTotal paid
  overpaid createdAt updatedAt ${amounts}`,
  {
    address: addressFields,
    business: businessFields,
    user: personFields,
    requestUser: personFields,
    requestCustomer: customer,
    paymentMethod: shown('id type brand last4 expirationMonth expirationYear'),
    products: shown(line, lineParts),
    services: serviceFields,
    transactions: paymentFields,
    relatedDiscounts,
    taxDetails,
    calculations: calculation,
    orderStatusChanges: shown('orderStatus createdAt'),
    orderPaymentChanges: shown('paymentStatus createdAt'),
  },
);

/**
 * Takes the people who booked out of a visit and keeps the rest, so a field added to serviceFields
 * also reaches whoever has the link unless it is removed here. The same goes for orderFields,
 * which is spread below before single parts are replaced. The name customer is already taken in
 * this module, hence the underscore.
 */
const { customer: _, relatedPersonCustomer, requestUser, ...ofService } = serviceFields;
/** Whoever has the link sees what a receipt says: what was ordered and how it was paid, not by whom or with which card. */
export const quickLookFields = {
  ...orderFields,
  paymentMethod: shown(),
  transactions: shown('id type status state amount currency change createdAt', {
    tenders: shown('id type amount currency customTypeName cardExternalTerminal'),
  }),
  requestUser: shown('firstName'),
  requestCustomer: shown('id fullName'),
  ownInvoice: shown('invoiceNumber invoiceType qrUrl taxId legalName'),
  services: ofService,
};
