/*
 * Turns the orders that the query of a call selects into rows of cells, headings first. The export
 * walks through them in pages, writing its place into that same query before each search.
 * composeLine trims what the search yields, and lineOf lays out a revived Order in the sequence of
 * the headings. The refunded sum travels beside the order, because it is worked out from the
 * transactions.
 */
import { getOrderTypeAttributes } from '@/foundation/captions/orderAttributes';
import { formatOrderDisplayLabel } from '@/foundation/format/names';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { sumOf, toAmount } from '@/models/amounts';
import { Order } from '@/models/orders/Order';
import type { Call } from '../../rest/call';
import { inLanguageOf } from '../../rest/language';
import type { Row } from '../../rest/records';
import { type Cell, money } from '../../table';
import { findOrders } from '../orderLists';
import { transactionsOf } from '../orders/refresh';
import { links } from '../orders/view';

const texts = textsOf(orderRecords);

const PAGE = 250;

/** What the table says of an order, and no more: a year of them is read at once. */
const composeLine = ({ records }: Call) => {
  const link = links(records);
  // Products, priced and relatedDiscounts are taken out here and do not travel on. Refunds count
  // less what was called off: 20 refunded with 5 called off adds 15.
  return ({ products, priced, relatedDiscounts, ...order }: Row): Row => ({
    ...order,
    requestUser: link('users', order.requestUserId),
    requestCustomer: link('customers', order.requestCustomerId, records.ownerOf(order.id)!),
    refunded: sumOf(transactionsOf(records, order.id), one => toAmount(one.refundedAmount) - toAmount(one.calledOff)),
  });
};

const lineOf = (order: Order, refunded: number): Cell[] => [
  formatOrderDisplayLabel(order),
  order.createdAt,
  order.getCustomerName(),
  getOrderTypeAttributes(order.type).text,
  order.describeStatus().text,
  money(order.total),
  money(order.paid),
  money(refunded),
];

/** An order in each line. Tills get their turn after each page. */
export async function tableOfOrders(call: Call): Promise<Cell[][]> {
  const table = inLanguageOf(call, (): Cell[][] => [
    [
      texts.word_order,
      texts.word_date,
      texts.word_customer,
      texts.order_type,
      texts.order_search_status,
      texts.word_total,
      texts.order_total_paid,
      texts.order_total_refunded,
    ],
  ]);
  for (let from = 0; ; from += PAGE) {
    call.query.set('from', String(from));
    call.query.set('limit', String(PAGE));
    const page = findOrders(call, {}, { compose: composeLine });
    table.push(...inLanguageOf(call, () => page.map(row => lineOf(new Order().deserialize(row), row.refunded))));
    // A page that is not full is the last. With 500 orders the third page is empty, and 0 < 250
    // ends the loop.
    if (page.length < PAGE) return table;
    await new Promise(setImmediate);
  }
}
