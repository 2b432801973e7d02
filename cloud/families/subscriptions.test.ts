/*
 * Checks over the REST routes that a membership code works at the till only while it is the
 * newest, unused and unexpired, and that nobody else can issue it for the member.
 */
import { openTestRest } from '../rest/testing';

test('a member gets in with a code of her own, once and only for a moment', async () => {
  const { records, owner, cafe, ask, send, member } = await openTestRest();
  const guest = records.insert('users', 'system', { firstName: 'Gus', code: 'gus' });
  const plan = records.insert('subscriptions', owner, { name: 'Coffee a day' });
  const joined = { subscriptionId: plan.id, userId: guest.id, status: 'active', code: 'public' };
  const { id } = records.insert('subscribers', owner, joined);
  const issue = () => ask(guest, 'POST', `v1/users/me/subscribers/${id}/code`);
  const show = (shown: object) =>
    send(member('Aisha'), 'POST', `v1/businesses/${cafe.id}/subscriptions/membership-verify`, shown);

  const first = await issue();
  const { code, barcode } = await issue();
  // Issuing again has replaced the first code, and the code in the member's own row opens nothing.
  expect(await show({ code: first.code })).toMatchObject({ status: 404 });
  expect(await show({ code: 'public' })).toMatchObject({ status: 404 });
  expect(await show({ barcode })).toMatchObject({ status: 200, text: expect.stringContaining('Coffee a day') });
  // Code and barcode belong to one issue, so showing the barcode has used up both.
  expect(await show({ code })).toMatchObject({ status: 404 });
  expect(await send(member('Tom'), 'POST', `v1/users/me/subscribers/${id}/code`)).toMatchObject({ status: 404 });

  const late = await issue();
  // Moves the expiry to 1970 instead of waiting for it.
  records.update(records.get('subscription-codes', late.id)!, { expiresAt: new Date(0).toISOString() });
  expect(await show({ code: late.code })).toMatchObject({ status: 404 });
});
