/*
 * Turns an open quotation into an order that keeps the offered prices, and answers with both. The
 * order lines are worked out first, and the discounts are then scaled by the ratio of the new
 * price to the offered one, so productsOf has to run before discountsOf. The two lists are matched
 * by lineKey, which travels on as orderReference. The quotation's orderId is written last and
 * looked at before the status, which makes a repeated call return the existing order.
 */
import { sumOf, toAmount } from '@/models/amounts';
import { QuotationStatus } from '@/models/documents/values';
import { Refusal } from '../../http';
import { type Call, ownRecord } from '../../rest/call';
import { clockOf } from '../../rest/clocks';
import type { OwnerPath, Records, Row } from '../../rest/records';
import type { Answer } from '../../rest/who';
import { taxesNamed } from '../orders/sale';
import { insertOrder, writeOrder } from '../orders/save';
import { orderView } from '../orders/view';
import { isExpired, quotation } from './quotation';

type Fields = Record<string, any>;

/** Whether a sale at the counter would tax it as the offer does; else the line keeps its own taxes, and is typed. */
function isAsInCatalog(records: Records, owner: OwnerPath, line: Fields, item: Row | null, taxIncluded: boolean) {
  // An item with allowedTaxes set to false counts as having no taxes, even where itemTaxIds still
  // lists some.
  const inForce = item && item.allowedTaxes !== false ? taxesNamed(records, owner, item.itemTaxIds) : [];
  // Taxes become sorted text made of id, rate and fixed sum: their order makes no difference, but
  // a changed rate under the same id does.
  const describe = (taxes: readonly Fields[]) =>
    taxes
      .map(({ id, rate, fixed }) => [id, toAmount(rate), toAmount(fixed)].join())
      .sort()
      .join(' ');
  // With no tax on either side it does not matter whether prices include it, so that flag is then
  // left out of the comparison.
  const isTaxed = inForce.length || line.taxDetails.length;
  return !!item && describe(inForce) === describe(line.taxDetails) && (!isTaxed || line.taxIncluded === taxIncluded);
}

/** The lines of an order that costs what was offered, whatever the catalog says by now. */
function productsOf(records: Records, owner: OwnerPath, { items, currency }: Row) {
  const taxIncluded = records.list('entity-options', owner)[0]?.taxSaleIncluded === true;
  return (items as Fields[]).map(line => {
    const { lineKey: orderReference, title: name, description, quantity, amount, itemId, itemCategoryId } = line;
    const common = { orderReference, name, description, quantity, currency, type: 'product', modifiersDetails: [] };
    const item = itemId ? records.getOwn(owner, 'items', itemId) : null;
    if (isAsInCatalog(records, owner, line, item, taxIncluded))
      return { ...common, itemId, itemCategoryId, price: amount, basePrice: amount };
    const taxRate = sumOf(line.taxDetails as Fields[], tax => tax.rate);
    const taxFixed = sumOf(line.taxDetails as Fields[], tax => tax.fixed);
    // The fixed part comes off before the division: 12.80 with a rate of 0.18 and 1 fixed gives
    // (12.80 - 1) / 1.18 = 10 net. Where the shop's prices include taxes the next step makes it
    // 12.80 again; elsewhere 10 stays.
    const net = line.taxIncluded ? (amount - taxFixed) / (1 + taxRate) : amount;
    const price = taxIncluded ? net * (1 + taxRate) + taxFixed : net;
    // A typed line carries no itemId, which also keeps it out of the catalog products handed to
    // writeOrder.
    return { ...common, customPricing: true, customPrice: price, price, taxRate, taxFixed };
  });
}

/** An amount off a line with its taxes inside is less where they come on top. */
function discountsOf(row: Row, products: readonly Fields[]) {
  const partOf = (lineKey: string | null) => {
    const line = (row.items as Fields[]).find(one => one.lineKey === lineKey);
    const product = products.find(({ orderReference }) => orderReference === lineKey);
    // A line offered at 11.80 and now priced at 10 gives 10 / 11.80, so 1.18 off becomes 1.00. A
    // line that costs nothing, or a discount without a matching line, gives 1 and leaves the value
    // as it was.
    return line?.amount && product ? product.price / line.amount : 1;
  };
  return ((row.discounts ?? []) as Fields[]).map(discount => ({
    discount: { ...discount, value: toAmount(discount.value) * partOf(discount.lineKey ?? null) },
  }));
}

/** Makes an order of an offer, once: whoever asks again gets the same one. */
export const convertQuotation: Answer = (call: Call) => {
  const { records, owner, body, params } = call;
  const row = ownRecord(call, 'quotations', params.quotationId);
  const view = quotation.view(call);
  const answer = (changed: Row) => ({
    quotation: view(changed),
    order: orderView(records, owner, records.get('orders', changed.orderId)!),
  });
  // This has to come before the status check: a converted quotation is no longer open and would be
  // refused.
  if (row.orderId) return answer(row);
  if (row.quotationStatus !== QuotationStatus.OPEN || isExpired(row, clockOf(records, owner).dayOf()))
    throw new Refusal(409, 'quotation/not_open', 'This offer no longer holds');
  const access = { owner, byStaff: true };
  const order = insertOrder(call, access, 'in-progress');
  const products = productsOf(records, owner, row);
  const assigned = records.list('discounts', owner, { type: 'assign' });
  const written = writeOrder(
    call,
    { ...access, order },
    {
      behavior: 'sale',
      requestCustomerId: row.requestCustomerId,
      notes: row.notes ?? null,
      products,
      relatedDiscounts: discountsOf(row, products),
      // What comes by itself today was no part of the offer.
      excludedDiscountIds: assigned.map(({ id }) => id),
      fulfillmentSetup: body.fulfillmentSetup ?? null,
    },
    { products: products.filter(({ itemId }: Fields) => itemId) },
  );
  return answer(records.update(row, { quotationStatus: QuotationStatus.CONVERTED, orderId: written.id }));
};
