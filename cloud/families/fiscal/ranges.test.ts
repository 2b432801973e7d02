/*
 * Runs receipt numbering end to end through the REST routes of a test shop. Each test grants a
 * range of numbers, sells lattes for cash and then checks which number the order carries. The
 * first asks for each receipt by a call of its own; the second turns on the shop's option and
 * expects numbers without asking.
 */
import { openTestRest } from '../../rest/testing';

test('a paid order gets one numbered tax receipt, for as long as there are numbers', async () => {
  const { ask, send, member, cafe, owner, records, itemOf } = await openTestRest();
  const elena = member('Elena');
  const numbers = `v1/businesses/${cafe.id}/tax-receipt-sequences`;
  // A range of one: 41 is both first and last, so a single receipt uses it up.
  await ask(elena, 'PUT', numbers, { type: 'do-01', sequence: 41, lastSequence: 41, expiredAt: null });
  // No tax office hears of this shop: nothing electronic could be given.
  expect(await send(elena, 'PUT', numbers, { type: 'do-31', sequence: 1 })).toMatchObject({ status: 501 });
  const company = records.insert('customers', owner, { fullName: 'Old Port Books', taxReceiptType: 'do-01' });

  const sell = async () => {
    const products = [itemOf('Latte')];
    const { id, total } = await ask(elena, 'POST', 'v1/users/me/orders', {
      businessId: cafe.id,
      orderStatus: 'completed',
      products,
    });
    const issue = () =>
      send(elena, 'PUT', `v1/businesses/${cafe.id}/orders/${id}/tax-receipt-generate`, { customerId: company.id });
    const pay = () =>
      ask(elena, 'POST', `v1/users/me/orders/${id}/pay-cash`, { tenders: [{ type: 'cash', amount: total }] });
    return { issue, pay };
  };
  const first = await sell();
  // Refused while unpaid, and it must cost no number: 41 is still there after the payment.
  expect(await first.issue()).toMatchObject({ status: 409 });
  await first.pay();
  // Asking again has to return the same number, since a second one could not be taken from this
  // range.
  for (const _ of ['first', 'again'])
    expect(JSON.parse((await first.issue()).text)).toMatchObject({ taxReceiptSequence: 'B0100000041' });

  const second = await sell();
  await second.pay();
  // The next number would be 42, beyond the last one, 41.
  expect(await second.issue()).toMatchObject({ status: 409 });
});

test('a company that takes receipts has its number as soon as it has paid, or as soon as there is one', async () => {
  const { ask, member, cafe, owner, records, itemOf } = await openTestRest();
  const elena = member('Elena');
  records.update(records.list('entity-options', owner)[0], { taxReceipt: true });
  const grant = (sequence: number, lastSequence: number) =>
    ask(elena, 'PUT', `v1/businesses/${cafe.id}/tax-receipt-sequences`, { type: 'do-01', sequence, lastSequence });
  await grant(41, 42);
  const company = records.insert('customers', owner, { fullName: 'Old Port Books', taxReceiptType: 'do-01' });
  const guest = records.insert('customers', owner, { fullName: 'Clara' });
  const sell = async (requestCustomerId: number) => {
    const sale = { businessId: cafe.id, products: [itemOf('Latte')], requestCustomerId };
    const { id, total } = await ask(elena, 'POST', 'v1/users/me/orders', sale);
    const tenders = [{ type: 'cash', amount: total }];
    await ask(elena, 'POST', `v1/users/me/orders/${id}/pay-cash`, { tenders });
    return records.get('orders', id)!.taxReceiptSequence ?? null;
  };
  expect(await sell(guest.id)).toBeNull();
  const numbers = [await sell(company.id), await sell(company.id), await sell(company.id)];
  // After 41 one number is left, which alerts nobody; after 42 none is, which does. The third sale
  // finds the range already at zero and adds no second message.
  expect(numbers).toEqual(['B0100000041', 'B0100000042', null]);
  // She heard of it when the last one was given.
  expect(records.list('messages', `users/${elena.id}`, { type: 'etax-sequence-alert' })).toHaveLength(1);
  const invoice = { requestCustomerId: company.id, invoiceStatus: 'open', items: [{ title: 'Catering', amount: 200 }] };
  const { id } = await ask(elena, 'POST', `v1/${owner}/invoices`, invoice);
  // 51 lies beyond 42, the last one given, so the range is accepted. Granting it also serves what
  // went without: the third order gets 51, the open invoice 52.
  await grant(51, 60);
  const [late] = records.find('orders', owner, { where: { taxReceiptSequence: 'B0100000051' } });
  expect([late?.requestCustomerId, records.get('invoices', id)!.taxReceiptSequence]).toEqual([
    company.id,
    'B0100000052',
  ]);
});
