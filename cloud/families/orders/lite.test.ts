/*
 * Sends finished sales to the lite checkout over a test REST server and checks the answer, the
 * stored records, or both. Sales go out as Aisha with totals that the device claims, and the cloud
 * has to reach the same totals, from today's terms or from earlier ones, or refuse. One store
 * serves the whole run: it is opened before the first test and closed after the last, so what one
 * test inserts is there for the next. Tests that change taxes, discounts or roles therefore put
 * them back, as the later ones count on the usual price of a latte.
 */
import { addMinutes } from 'date-fns/addMinutes';
import { formatDate24Hour } from '@/foundation/format/dates';
import type { Row } from '../../rest/records';
import { openTestRest } from '../../rest/testing';

let rest: Awaited<ReturnType<typeof openTestRest>>;
let aisha: Row;
beforeAll(async () => {
  rest = await openTestRest();
  aisha = rest.member('Aisha');
});
afterAll(() => rest.store.close());

/** A sale that a device tells of later, as it says that it was. */
const tell = (fields: { total: number; tax?: number; [field: string]: unknown }, more: object = {}) => {
  const { tax = 0, total } = fields;
  // The order of the spreads matters. The subtotal is total less tax (5.4 - 0.4 = 5) unless a test
  // names its own, as one with a discount must: 4.86 - 0.36 would give 4.5, where the ticket says
  // 5. What is in `more` lands beside the order, where the checkout looks for cash, payment,
  // elsewhere, simple and taxIncluded.
  const order = { businessId: rest.cafe.id, subtotal: total - tax, ...fields, tax };
  return rest.send(aisha, 'POST', 'v1/users/me/orders/lite-checkout', { order, ...more });
};
const latte = () => ({ ...rest.itemOf('Latte'), orderReference: 'latte' });
/**
 * A latte of 5 with the 8% tax of the test shop. A test that leaves that rate changed breaks those
 * that use this after it.
 */
const LATTE = { tax: 0.4, total: 5.4 };

test('a tip that was given in cash while the network was gone reaches whom it was meant for', async () => {
  const { id: userId } = rest.member('Tom');
  // The amount has the tip in it: 5.4 for the latte and 2 for Tom. Change is tendered less amount,
  // so 10 - 7.4 = 2.6.
  const cash = { amount: 7.4, tendered: 10, tips: [{ userId, amount: 2 }] };
  const { status, text } = await tell({ ...LATTE, products: [latte()] }, { cash });
  expect(status).toBe(200);
  expect(JSON.parse(text)).toMatchObject({ tip: 2, total: 7.4, paymentStatus: 'completed' });
  const [payment] = rest.records.list('transactions', null, { orderId: JSON.parse(text).id });
  expect(payment).toMatchObject({ amount: 7.4, tips: 2, change: 2.6 });
  expect(JSON.stringify(payment.transfers)).toContain(`"userId":${userId}`);
});

test.each([
  ['its payment', 1],
  ['the payments of those who share it', 2],
])('a visit that a till without a network has ended is over once the cloud hears of %s', async (_, guests) => {
  const visit = { reference: 'visit', status: 'scheduled', professionalUserId: aisha.id, reservationDate: new Date() };
  const services = [{ ...visit, serviceItems: [rest.itemOf('Coffee Tasting')] }];
  const sale = { businessId: rest.cafe.id, behavior: 'appointment', services };
  const saved = await rest.ask(aisha, 'POST', 'v1/users/me/orders', sale);
  const [service] = saved.services;
  await rest.ask(aisha, 'PUT', `v1/users/me/services/${service.id}/started`, {});
  // Read again after the start, because the sale goes out as the device last knew the order, and
  // its total is what gets paid.
  const known = await rest.ask(aisha, 'GET', `v1/users/me/orders/${saved.id}`);
  // A minute ago is recent enough for readTaken to keep it instead of the present time, so the
  // visit can be seen to end when the customer paid and not when the cloud heard of it.
  const createdAt = new Date(Date.now() - 60_000).toISOString();
  const ended = { ...known, createdAt, services: [{ ...known.services[0], status: 'completed' }] };
  const amount = known.total / guests;
  if (guests > 1) {
    const halves = [1, 2].map(() => ({ products: [], services: [{ id: service.id, total: amount }] }));
    await rest.ask(aisha, 'POST', 'v1/users/me/orders/split-payment', { orderId: saved.id, bills: halves });
  }
  // Without a split there are no bills, and the loop runs once with a null id, which takes the
  // usual path through sellAsTold. With two bills it runs twice through payBill, each time with
  // half of the total.
  const bills = rest.records.list('order-bills', null, { orderId: saved.id });
  for (const { id: paymentBillId } of bills.length ? bills : [{ id: null }])
    expect(await tell(ended, { cash: { amount, tendered: amount, paymentBillId } })).toMatchObject({ status: 200 });
  expect(rest.records.get('services', service.id)).toMatchObject({ status: 'completed', endAt: createdAt });
});

test('what gives money or time costs what it says, whatever the device was told', async () => {
  const { records, owner, itemOf } = rest;
  const plan = records.insert('subscriptions', owner, { name: 'Club', price: 30, frequency: 'monthly', items: [] });
  const member = records.insert('subscribers', owner, {
    status: 'pending-payment',
    subscriptionId: plan.id,
    amount: 30,
    frequency: 'monthly',
    nextPaymentAt: '2026-12-01T00:00:00.000Z',
  });
  const free = { quantity: 1, basePrice: 0, price: 0, orderReference: 'free' };
  const renewal = { ...free, type: 'renewal', subscriptionSubscriberId: member.id };
  // The first line is credit by its own type, the second by its catalog item; givesCredit looks at
  // both. A told price of 0 is not agreed for such lines, so the cloud's own price stands, and
  // termsOfThen offers no earlier terms to try.
  const told = [
    await tell({ total: 0, products: [renewal], requestSubscriptionSubscriberId: member.id }),
    await tell({ total: 0, products: [{ ...itemOf('Gift Card $25'), ...free }] }),
  ];
  expect(told.map(({ status }) => status)).toEqual([409, 409]);
  // The whole record is compared, so a refused sale may not have moved the status or the next
  // payment date either.
  expect(records.get('subscribers', member.id)).toEqual(member);
});

test('what was off while its hours lasted stays off, though the cloud hears of it later', async () => {
  const { records, owner } = rest;
  const createdAt = new Date(Date.now() - 3_600_000);
  // The discount holds for one minute from the moment of the sale: sold at 14:05, it runs from
  // 14:05 to 14:06. That is an hour ago when the request arrives, so the sale only adds up if it
  // is priced as of createdAt.
  const [dayStartHour, dayEndHour] = [0, 1].map(minute => formatDate24Hour(addMinutes(createdAt, minute)));
  const hours = { scheduled: true, dayStartHour, dayEndHour };
  const discount = records.insert('discounts', owner, { type: 'assign', general: true, rate: 0.1, ...hours });
  const products = [{ ...latte(), basePrice: 5 }];
  // 10% off 5 leaves 4.5, and 8% of that is 0.36, which makes 4.86.
  const sale = { products, subtotal: 5, discount: 0.5, tax: 0.36, total: 4.86, createdAt };
  expect(await tell(sale)).toMatchObject({ status: 200 });
  // A general discount of this type comes off by itself, so it would make the lattes of later
  // tests cheaper.
  records.remove(discount.id);
});

test('a tax that was changed and a discount that was deleted meanwhile count as the customer was told, and the order says so', async () => {
  const { records, owner, cafe, ask, member } = rest;
  const elena = member('Elena');
  const house = `v1/businesses/${cafe.id}`;
  const ten = await ask(elena, 'POST', `${house}/discounts`, {
    name: 'Ten',
    type: 'default',
    general: true,
    rate: 0.1,
  });
  const [tax] = records.list('taxes', owner, { rate: 0.08 });
  const products = [{ ...latte(), basePrice: 5 }];
  const relatedDiscounts = [{ discountId: ten.id, discount: ten }];
  const sale = { products, relatedDiscounts, subtotal: 5, discount: 0.5, tax: 0.36, total: 4.86 };
  // Both changes come after the sale was put together. At the new rate the tax on 4.5 would be
  // 0.45, which is 0.09 off and beyond the 0.021 allowed for one line, so the checkout has to go
  // back to earlier terms.
  await ask(elena, 'PUT', `${house}/taxes/${tax.id}`, { ...tax, rate: 0.1 });
  await ask(elena, 'DELETE', `${house}/discounts/${ten.id}`);

  const cash = { amount: 4.86, tendered: 5 };
  const { text } = await tell(sale, { cash });
  expect(JSON.parse(text)).toMatchObject({ total: 4.86, tax: 0.36, paymentStatus: 'completed', earlierTerms: true });
  // 0.5 on 5 is the new rate, so the first attempt matches and the order gets no mark.
  expect(
    JSON.parse((await tell({ ...LATTE, tax: 0.5, total: 5.5, products: [latte()] })).text).earlierTerms,
  ).toBeFalsy();
  // Nobody makes up a tax that there never was, nor gets a card for less.
  expect(await tell({ products, tax: 0.1, total: 5.1 })).toMatchObject({ status: 409 });
  expect(await tell({ ...sale, products: [...products, rest.itemOf('Gift Card $25')], total: 29.86 })).toMatchObject({
    status: 409,
  });
  await ask(elena, 'PUT', `${house}/taxes/${tax.id}`, tax);
});

test('one charge of a card pays one sale', async () => {
  const payment = { amount: LATTE.total, payload: { transactionId: 'T1', approvedAmount: LATTE.total } };
  const sale = { ...LATTE, products: [latte()] };
  // The awaits in the list run one after the other, so the first sale is booked before the second
  // brings the same transaction. Neither has an order id, so they are two sales and not one sent
  // again.
  expect([(await tell(sale, { payment })).status, (await tell(sale, { payment })).status]).toEqual([200, 409]);
});

test('a card of another terminal is booked as one, beside the cash', async () => {
  const cash = { amount: 3, tendered: 5 };
  // 2.4 and 3 make up the 5.4. The checkout records the outside card before the cash, and the
  // tenders are expected in that order.
  const { text } = await tell({ ...LATTE, products: [latte()] }, { elsewhere: 2.4, cash });
  const { id, paymentStatus } = JSON.parse(text);
  const tenders = rest.records.list('transactions', null, { orderId: id }).flatMap(payment => payment.tenders);
  expect(paymentStatus).toBe('completed');
  expect(tenders).toMatchObject([
    { type: 'present', amount: 2.4, cardExternalTerminal: true },
    { type: 'cash', amount: 3 },
  ]);
});

test('it takes the rights that the same sale takes with a network', async () => {
  const { records, owner, cafe, ask } = rest;
  const saved = await ask(aisha, 'POST', 'v1/users/me/orders', { businessId: cafe.id, products: [latte()] });
  // A saved order is sent back with its taxes taken away. The total of 5 is right for that, so it
  // is the missing right that refuses it, not a mismatch.
  const untaxed = await tell({ ...saved, taxConfigurationOverride: { taxIds: [] }, tax: 0, total: 5 });
  const cook = records.insert('roles', owner, { name: 'Cook', rolePermissions: [] });
  const [membership] = records.list('business-users', owner, { userId: aisha.id });
  records.update(membership, { customRoleId: cook.id });
  const bySomebodyElse = await tell({ ...LATTE, products: [latte()] });
  // Put back before the expectation, so that a failure there does not leave Aisha without rights
  // for the tests that follow.
  records.update(membership, { customRoleId: null });
  expect([untaxed.status, bySomebodyElse.status]).toEqual([403, 403]);
});

test('a kitchen screen shows what was sold a moment ago without a network, and nothing that was served at noon', async () => {
  const { records, owner } = rest;
  const [item] = records.list('items', owner, { name: 'Latte' });
  const station = records.insert('workstations', owner, { name: 'Bar', type: 'kitchen-display' });
  const tag = records.insert('tags', owner, { name: 'Screen', type: 'items', workstationId: station.id });
  records.update(item, { itemTagIds: [tag.id] });
  const sell = (minutesAgo: number) =>
    tell({ ...LATTE, products: [latte()], createdAt: new Date(Date.now() - minutesAgo * 60_000).toISOString() });
  // Awaited in turn to keep the tasks in a known order. Two minutes is under the 15 of SERVED_MS
  // and stays pending; 180 is over it, so finishTasks closes it.
  await sell(2);
  await sell(180);
  const tasks = records.list('workstation-tasks', owner, { workstationId: station.id });
  expect(tasks.map(({ status }) => status)).toEqual(['pending', 'completed']);
});

test('a till sells at its own prices, but not at any', async () => {
  const { records, owner } = rest;
  const lattes = (line: object) => tell({ total: 0, products: [{ ...latte(), ...line }] });
  const told = [{ basePrice: -100 }, { basePrice: 1e12 }, { quantity: 0 }].map(lattes);
  // 400 and not 409: these values are refused for themselves, before totals are compared.
  expect((await Promise.all(told)).map(({ status }) => status)).toEqual([400, 400, 400]);
  expect(await tell({ total: 0 })).toMatchObject({ status: 400 });
  const { text } = await tell({ ...LATTE, products: [latte()], currency: 'dop' });
  expect(records.getOwn(owner, 'orders', JSON.parse(text).id)).toMatchObject({ currency: 'usd' });
});

test('a price that had its tax in it when the customer paid still has, though the shop has changed that since', async () => {
  // 5 with 8% in it is 5 / 1.08 = 4.63, and 0.37 of tax. With the tax on top the same latte would
  // come to 5.4, hence the refusal without taxIncluded.
  const sale = { products: [{ ...latte(), basePrice: 5 }], subtotal: 4.63, tax: 0.37, total: 5 };
  expect(await tell(sale)).toMatchObject({ status: 409 });
  expect(await tell(sale, { taxIncluded: true })).toMatchObject({ status: 200 });
  expect(rest.records.list('orders', rest.owner).at(-1)).toMatchObject({ total: 5, tax: 0.37 });
});

test('the simple till sells at the prices that it shows, whatever comes off or is added elsewhere', async () => {
  const { records, owner } = rest;
  // Either of these would change the total of 12.1. With `simple`, pricedAs lists no discounts and
  // leaves out taxes of type order, while the line keeps its own rate: 21% of 10 is 2.1.
  const discount = records.insert('discounts', owner, { type: 'assign', general: true, rate: 0.1 });
  const tax = records.insert('taxes', owner, { type: 'order', rate: 0.05, autoQuickOrder: true, enabled: true });
  const typed = { customPricing: true, name: 'Repair', price: 10, basePrice: 10, quantity: 1, taxRate: 0.21 };
  const sale = { products: [typed], subtotal: 10, tax: 2.1, total: 12.1, type: 'quick-order' };
  expect(await tell(sale)).toMatchObject({ status: 409 });
  expect(await tell(sale, { simple: true })).toMatchObject({ status: 200 });
  const [sold] = records.list('orders', owner).slice(-1);
  expect(sold).toMatchObject({ total: 12.1, tax: 2.1, products: [{ name: 'Repair' }] });
  // The simple till's view of the records is the first attempt, not an earlier state of them, so
  // the order is not marked.
  expect(sold.earlierTerms).toBeUndefined();
  for (const { id } of [discount, tax]) records.remove(id);
});

test('a line holds the tax that its ticket says, so that as much goes back with it', async () => {
  const typed = { customPricing: true, name: 'Haircut', price: 16, basePrice: 16, quantity: 1, taxRate: 0.21 };
  // 16 / 1.21 = 13.22, which leaves 2.78 of tax.
  const sale = { products: [typed], subtotal: 13.22, tax: 2.78, total: 16 };
  const { text } = await tell(sale, { simple: true, taxIncluded: true });
  const amounts = { subtotal: 13.22, tax: 2.78, total: 16 };
  expect(JSON.parse(text)).toMatchObject({ ...amounts, products: [amounts] });
});

test('two rates on a ticket of the simple till stay what it says, to the cent', async () => {
  const typed = { customPricing: true, quantity: 1 };
  const roses = { ...typed, name: 'Roses', price: 7, basePrice: 7, taxRate: 0.1 };
  const vase = { ...typed, name: 'Vase', price: 12.1, basePrice: 12.1, taxRate: 0.21 };
  // Roses hold 7 - 7 / 1.1 = 0.64 of tax and the vase 12.1 - 12.1 / 1.21 = 2.1, together 2.74.
  // Each line is rounded by itself, and the tax details have to show the same two amounts.
  const sale = { products: [roses, vase], subtotal: 16.36, tax: 2.74, total: 19.1 };
  const { text } = await tell(sale, { simple: true, taxIncluded: true });
  const taxes = [0.64, 2.1];
  expect(JSON.parse(text)).toMatchObject({
    products: taxes.map(tax => ({ tax })),
    taxDetails: taxes.map(amount => ({ amount })),
  });
});
