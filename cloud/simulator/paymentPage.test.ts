/*
 * Checks the pages behind payment links from the customer's side. Staff requests create an order
 * or invoice and its link, visit then opens or posts the page as a browser would, and the stored
 * records show what was really paid. The server is opened once and shared, so the tests make their
 * own orders and invoices and put back what they change in common records.
 */
import type { Exchange } from '../http';
import type { Row } from '../rest/records';
import { openTestRest } from '../rest/testing';
import { paymentPages } from './paymentPage';

let rest: Awaited<ReturnType<typeof openTestRest>>;
let elena: Row;
beforeAll(async () => {
  rest = await openTestRest();
  elena = rest.member('Elena');
});
afterAll(() => rest.store.close());

const CARD = { number: '4242 4242 4242 4242', expiry: '12/40', code: '123' };

/** As a browser sends the form of the page, or only opens it. */
async function visit(code: string, card?: object, page = '/order/payment') {
  const part = paymentPages(rest.tools).find(({ prefix }) => prefix === page)!;
  const { body, status = 200 } = await part.answer({
    method: card ? 'POST' : 'GET',
    query: new URLSearchParams({ code }),
    headers: { 'accept-language': 'en' },
    body: Buffer.from(String(new URLSearchParams(card as Record<string, string>))),
  } as unknown as Exchange);
  return { status, text: String(body ?? '') };
}

/**
 * Makes an order that is completed but unpaid, and a link to it that runs out 1e8 milliseconds
 * from now, nearly 28 hours.
 */
const request = async (type = 'card') => {
  const order = await rest.ask(elena, 'POST', 'v1/users/me/orders', {
    businessId: rest.cafe.id,
    products: [rest.itemOf('Sourdough Loaf')],
    orderStatus: 'completed',
  });
  const address = `v1/businesses/${rest.cafe.id}/orders/${order.id}/payment-link`;
  const { code } = await rest.ask(elena, 'POST', address, {
    type,
    expiredAt: new Date(Date.now() + 1e8).toISOString(),
  });
  return { order, code };
};
/**
 * Reads the stored record directly, so that a check does not depend on what the page claims.
 */
const saved = ({ id }: Row) => rest.records.get('orders', id)!;

test('a customer pays once with the link that she was sent, and what she typed wrong costs nothing', async () => {
  const { order, code } = await request();
  expect((await visit(code)).text).toContain('Pay $9.18');
  expect((await visit(code, { ...CARD, number: '1234' })).text).toContain('This is not the number of a test card');
  // The pattern stops at the next tag, so the word has to stand inside the alert itself.
  expect((await visit(code, { ...CARD, number: '4000000000000002' })).text).toMatch(/role="alert">[^<]*declined/);
  expect(saved(order)).toMatchObject({ paymentStatus: 'pending', paid: 0 });
  expect((await visit(code, CARD)).status).toBe(303);
  // The second post redirects like the first, though the order is paid by then. That it charged
  // nothing shows below: paid is 9.18 and there is one transaction.
  expect((await visit(code, CARD)).status).toBe(303);
  expect(saved(order)).toMatchObject({ paymentStatus: 'completed', paid: 9.18 });
  expect(rest.records.list('transactions', null, { orderId: order.id })).toHaveLength(1);
  expect((await visit(code)).text).toContain('Thank you');
});

test('whoever has paid at the counter meanwhile is not charged', async () => {
  const { order, code } = await request();
  await rest.ask(elena, 'POST', `v1/users/me/orders/${order.id}/pay-cash`, {
    tenders: [{ type: 'cash', amount: 9.18 }],
  });
  // The link was made before the cash payment, so the customer still holds it. A second charge
  // would bring paid to 18.36.
  await visit(code, CARD);
  expect(saved(order).paid).toBe(9.18);
});

test('a shop that is not marked for practice takes no test card', async () => {
  const { order, code } = await request();
  const [merchant] = rest.records.list('merchants', rest.owner);
  // The other tests use this merchant too, so the mark is set back once the page has been visited.
  rest.records.update(merchant, { isPractice: false });
  expect((await visit(code, CARD)).text).toContain('role="alert"');
  rest.records.update(merchant, { isPractice: true });
  expect(saved(order).paid).toBe(0);
});

test('what is left of an invoice is paid there, and the page of orders knows nothing of it', async () => {
  const [{ id: requestCustomerId }] = rest.records.list('customers', rest.owner);
  const path = `v1/${rest.owner}/invoices`;
  const draft = { requestCustomerId, items: [{ title: 'Work', quantity: 1, amount: 50 }] };
  const { id } = await rest.ask(elena, 'POST', path, draft);
  const link = () =>
    rest.send(elena, 'POST', `${path}/${id}/payment-link`, { expiredAt: new Date(Date.now() + 1e8).toISOString() });
  // A draft gets no link; the invoice has to be opened first.
  expect(await link()).toMatchObject({ status: 409 });
  await rest.ask(elena, 'PUT', `${path}/${id}/status`, { invoiceStatus: 'open' });
  await rest.ask(elena, 'POST', `${path}/${id}/payment`, { tenders: [{ type: 'cash', amount: 20 }] });
  const { code } = JSON.parse((await link()).text);
  // While the first link stands, a second one is refused.
  expect(await link()).toMatchObject({ status: 409 });
  // The code is valid, but its link names an invoice, so the page of orders finds nothing to pay.
  expect((await visit(code)).text).not.toContain('Pay $');
  // 50 for the work less the 20 paid in cash.
  expect((await visit(code, undefined, '/invoice/payment')).text).toContain('Pay $30.00');
  expect((await visit(code, CARD, '/invoice/payment')).status).toBe(303);
  expect(await rest.ask(elena, 'GET', `${path}/${id}`)).toMatchObject({ paid: 50, invoiceStatus: 'paid' });
  expect((await visit(code, undefined, '/invoice/payment')).text).toContain('Thank you');
});
