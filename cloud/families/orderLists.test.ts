/*
 * Checks which orders a person finds, by search, in her own list or by a receipt, and what follows
 * when an order gets a customer. The setup makes two orders: an unpaid one that Tom sold to Rosa
 * at the counter, and a later one of Elena's from the kiosk, paid in cash. The tests run in order
 * on the same records, so what one changes the next ones meet.
 */
import { openTestRest } from '../rest/testing';

let rest: Awaited<ReturnType<typeof openTestRest>>;
let address: string;
beforeAll(async () => {
  rest = await openTestRest();
  const { ask, cafe, owner, records, member, itemOf } = rest;
  address = `v1/businesses/${cafe.id}/orders`;
  const rosa = records.insert('customers', owner, { fullName: 'Rosa Núñez', phoneNumber: { digits: '2075550148' } });
  const sell = (name: string, more: object) =>
    ask(member(name), 'POST', 'v1/users/me/orders', {
      businessId: cafe.id,
      sellerUserId: member(name).id,
      products: [itemOf('Latte')],
      ...more,
    });
  // Left unpaid, so that a later test can let Elena take money for it.
  await sell('Tom', { requestCustomerId: rosa.id, sourceEntity: 'cashier' });
  const { id } = await sell('Elena', { sourceEntity: 'kiosk' });
  const tenders = [{ type: 'cash', amount: 5.4 }];
  await ask(member('Elena'), 'POST', `v1/users/me/orders/${id}/pay-cash`, { tenders });
});

/**
 * Names the orders by where they came from, in the order of the answer. Nothing found gives an
 * empty text.
 */
const found = async (query: string, name = 'Elena', path = address) => {
  const { orders } = await rest.ask(rest.member(name), 'GET', `${path}?${query}`);
  return orders.map((order: any) => order.sourceEntity).join();
};

// A plus in an address is a blank, so the phone is read as "(207) 555" and cut to 207555, which is
// part of 2075550148. The filter "pos" stands for manager, cashier and professional, which leaves
// the kiosk out.
test.each([
  ['newest first', '', 'kiosk,cashier'],
  ['another page', 'from=1&limit=1', 'cashier'],
  ['a part of a name without its accents', 'customerName=nunez', 'cashier'],
  ['a part of a phone number as it is written', 'customerPhone=(207)+555', 'cashier'],
  ['the counter', 'sourceEntity=pos', 'cashier'],
  ['what it cost', 'startTotal=100', ''],
  ['a card that nobody paid with', 'last4=4242', ''],
])('orders are found by %s', async (_, query, expected) => {
  expect(await found(query, 'Elena', `${address}/advanced-search`)).toBe(expected);
});

test('an order is found by its number among blanks, its reference, its payment, its tax receipt and what it cost', async () => {
  const [order] = rest.records.list('orders', rest.owner, { sourceEntity: 'kiosk' });
  // Total and receipt number are written straight into the record, so that each query below has
  // something of its own to find.
  rest.records.update(order, { taxReceiptSequence: 'B0200000007', total: 33 });
  const [payment] = rest.records.list('transactions', rest.owner, { orderId: order.id });
  // Blanks around the number are trimmed. "33,00" is read as an amount and compared with the total
  // of 33, while the receipt number, which has no hyphen, goes through the ordinary search in
  // small letters.
  for (const query of [
    `id=+${order.sequence}+`,
    `reference=${order.reference}`,
    `transactionId=${payment.id}`,
    'search=b0200000007',
    'search=33,00',
  ])
    expect(await found(query)).toBe('kiosk');
});

test('whoever may not see all orders lists her own, of whichever business', async () => {
  // Tom may not see all orders, so even the list of the business shows him only what he sold or
  // worked on.
  expect(await found('', 'Tom')).toBe('cashier');
  expect(await found('', 'Tom', 'v1/users/me/orders')).toBe('cashier');
  // Elena may see all orders of the business, but her personal list keeps to her own.
  expect(await found('', 'Elena', 'v1/users/me/orders')).toBe('kiosk');
  // Once she has taken its money, it is hers as well.
  const [{ id }] = rest.records.list('orders', rest.owner, { sourceEntity: 'cashier' });
  // One cent is enough: who has worked on an order counts, not whether it is paid in full.
  const tenders = [{ type: 'cash', amount: 0.01 }];
  await rest.ask(rest.member('Elena'), 'POST', `v1/users/me/orders/${id}/pay-cash`, { tenders });
  expect(await found('', 'Elena', 'v1/users/me/orders')).toBe('kiosk,cashier');
});

test('an order from the kiosk waits for everybody at the counter, until somebody has taken its money', async () => {
  const { ask, cafe, member, itemOf } = rest;
  const order = { businessId: cafe.id, behavior: 'sale', sourceEntity: 'kiosk', products: [itemOf('Latte')] };
  // Without a seller, and with products, an unpaid order belongs to nobody yet and shows in the
  // personal lists of the staff.
  const { id } = await ask(member('Elena'), 'POST', 'v1/users/me/orders', { ...order, sellerUserId: null });
  expect(await found('', 'Tom', 'v1/users/me/orders')).toBe('kiosk,cashier');
  await ask(member('Elena'), 'POST', `v1/users/me/orders/${id}/pay-cash`, { tenders: [{ type: 'cash', amount: 5.4 }] });
  // Paid, it no longer waits, and Tom has had no part in it. Elena, who took the money, would
  // still find it.
  expect(await found('', 'Tom', 'v1/users/me/orders')).toBe('cashier');
  // Leaves the two orders of the setup to the tests that follow.
  rest.records.remove(id);
});

test('whoever holds a receipt keeps its order to read, unless it belongs to somebody', async () => {
  const { records, owner, member, ask, send } = rest;
  const [{ id, reference }] = records.list('orders', owner, { sourceEntity: 'cashier' });
  const link = `v1/users/me/orders/${id}/link-to`;
  const stranger = records.insert('users', 'system', { firstName: 'Rosa', email: 'rosa@mail.example' });
  // A wrong reference gets the same answer as an order that does not exist, so guessing reveals
  // nothing.
  expect(await send(stranger, 'PUT', link, { reference: 'guessed' })).toMatchObject({ status: 404 });
  const kept = await ask(stranger, 'PUT', link, { reference });
  // She becomes the keeper, not the one who ordered: requestUser stays null.
  expect(kept).toMatchObject({ id, keeperUserId: stranger.id, requestUser: null });
  // The right reference no longer helps once somebody else keeps the order.
  expect(await send(member('Aisha'), 'PUT', link, { reference })).toMatchObject({ status: 409 });

  const { orders } = await ask(stranger, 'GET', 'v1/users/me/orders/requested');
  const read = await send(stranger, 'GET', `v1/users/me/orders/${id}`);
  expect([orders.length, read.status]).toEqual([1, 200]);
  // It names a customer of the shop, who is somebody else.
  expect(read.text).toContain('Rosa Núñez');
  expect(read.text).not.toContain('2075550148');
  // Keeping an order lets her read it, not change it: each of these acts ends as if there were no
  // such order.
  for (const act of ['canceled', 'canceled-protected', 'products'])
    expect(await send(stranger, act === 'products' ? 'POST' : 'PUT', `v1/users/me/orders/${id}/${act}`)).toMatchObject({
      status: 404,
    });
});

test('whose a paid order is, and which revenue centre sold it, its payment and its appointments learn, too', async () => {
  const { ask, cafe, owner, records, member, itemOf } = rest;
  const elena = member('Elena');
  const [rosa] = records.list('customers', owner, { fullName: 'Rosa Núñez' });
  const guest = records.insert('customers', owner, { fullName: 'Her Guest' });
  const [terrace] = records.list('revenue-centers', owner, { name: 'Terrace' });
  // Both visits share these fields, but only the second has a customer of its own.
  const visit = { reference: 'a', status: 'completed', professionalUserId: elena.id };
  const serviceItems = [itemOf('Coffee Tasting')];
  const { id } = await ask(elena, 'POST', 'v1/users/me/orders', {
    businessId: cafe.id,
    services: [
      { ...visit, serviceItems },
      { ...visit, reference: 'b', serviceItems, customerId: guest.id },
    ],
  });
  // Paid before the customer is named, so the payment exists already and has to be changed
  // afterwards.
  await ask(elena, 'POST', `v1/users/me/orders/${id}/pay-cash`, { tenders: [{ type: 'cash', amount: 70 }] });
  await ask(elena, 'POST', `${address}/${id}/assign-customer`, { customerId: rosa.id });
  await ask(elena, 'PUT', `v1/users/me/orders/${id}/revenue-center`, { revenueCenterId: terrace.id });
  expect(records.list('transactions', owner, { orderId: id })).toMatchObject([
    { customerId: rosa.id, revenueCenterId: terrace.id },
  ]);
  // Rosa fills the visit that had no customer, and the guest keeps hers.
  expect(records.list('services', owner, { orderId: id }).map(({ customerId }) => customerId)).toEqual([
    rosa.id,
    guest.id,
  ]);

  // Details in place of an id add a new customer to the shop, here on an order that was Rosa's
  // until now.
  const named = { fullName: 'Iris Vega', email: 'iris@mail.example', ownerType: 'business' };
  const { requestCustomer } = await ask(elena, 'POST', `${address}/${id}/assign-customer`, { customer: named });
  expect(requestCustomer).toMatchObject(named);
  expect(records.list('customers', owner, { fullName: 'Iris Vega' })).toMatchObject([{ id: requestCustomer.id }]);
});
