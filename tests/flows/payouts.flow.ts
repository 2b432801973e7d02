/*
 * Checks that tips owed to a colleague are paid out once, even if an answer is lost or two people
 * settle the same debt. Each flow first creates the debt with a cash sale, then settles it on the
 * screen and looks for the amount in the payout history of the business. The flows use different
 * amounts, 6 and 4, so that their payouts can be told apart.
 */
import assert from 'node:assert/strict';
import type { House } from './House';
import { flow } from './harness';

/** Sells a coffee whose tip is for Aisha, who is then owed it. */
async function earnTip(house: House, amount: number) {
  const { userId } = await house.membershipOf('Aisha');
  const order = await house.sell('Elena', 'Latte');
  // The cash covers the order and the tip together: with an order of 4.50 and a tip of 6 the
  // tender is 10.50, and 6 of it is owed to Aisha.
  const tenders = [{ type: 'cash', amount: order.total + amount }];
  const address = { userId: 'me', orderId: order.id };
  await house.ask('Elena', 'POST', 'ORDER_SERVICE_CASH_PAYMENT_RECEIVE', address, {
    tenders,
    tips: [{ userId, amount }],
  });
}
/** What has been paid out until now. */
async function paidOut(house: House): Promise<number[]> {
  const { businessId } = await house.membershipOf('Elena');
  const { payouts } = await house.ask('Elena', 'GET', 'FINANCE_BUSINESS_PAYOUT_HISTORY', { businessId });
  return payouts.map(({ amount }: { amount: number }) => amount);
}

flow('a manager pays a colleague from an account, once, though the answer is lost', async house => {
  await earnTip(house, 6);
  const phone = await house.open({ as: 'Elena' });
  await phone.show('financial_account_manager');
  await phone.press('financial-account-manager-empty-add');
  await phone.type('financial-account-detail-name', 'Checking');
  await phone.type('financial-account-detail-openingBalance', '100');
  await phone.press('financial-account-detail-save');
  await phone.at('financial-account-manager-account').filter({ hasText: '$100.00' }).waitFor();

  await phone.show('financial_payout');
  await phone.at('financial-payouts-total').filter({ hasText: '$6.00' }).waitFor();
  await phone.at('financial-payouts-person').filter({ hasText: 'Aisha Khan' }).click();
  await phone.press('financial-payout-settle-account');
  await phone.role('button', 'Checking').click();
  await phone.page.route(/\/finance\/payouts$/, async route => {
    // A POST reaches the server before it is cut off, so the payout is made while the application
    // sees a failed request. Other methods are cut off without being sent. The route stays in
    // place, so a repeated attempt loses its answer too.
    if (route.request().method() === 'POST') await route.fetch();
    await route.abort();
  });
  await phone.press('financial-payout-settle-settle');
  // This row is awaited first so that the list is known to be drawn. An empty screen would also
  // have no Aisha on it, and the next wait would prove nothing.
  await phone.at('financial-payouts-person').filter({ hasText: 'Harbor Café' }).waitFor();
  await phone.at('financial-payouts-person').filter({ hasText: 'Aisha Khan' }).waitFor({ state: 'detached' });
  assert.deepEqual(await paidOut(house), [6]);
  await phone.show('financial_summary');
  // The opening balance of 100 less the one payout of 6; a second payout would leave 88.
  await phone.sees('$94.00');
});

flow('whoever settles what a colleague has just paid hears that it is paid', async house => {
  await earnTip(house, 4);
  const [one, other] = [await house.open({ as: 'Elena' }), await house.open({ as: 'Marcus' })];
  // Both open the settlement before either of them confirms, so both have the same unpaid $4.00
  // before them.
  for (const device of [one, other]) {
    await device.show('financial_payout');
    await device.at('financial-payouts-person').filter({ hasText: 'Aisha Khan' }).click();
    await device.at('financial-payout-settle-transfer').waitFor();
  }
  await one.press('financial-payout-settle-settle');
  await one.at('financial-payout-settle-settle').waitFor({ state: 'detached' });
  await other.press('financial-payout-settle-settle');
  await other.role('button', 'OK').click();
  // Other payouts may stand in the same history, so only those of 4 are counted.
  assert.equal((await paidOut(house)).filter(amount => amount === 4).length, 1);

  // It was a slip: she is owed it again.
  await one.press('financial-payouts-open-history');
  await one.at('financial-payout-history-payout').filter({ hasText: '$4.00' }).click();
  await one.press('dialog-positive');
  await one.at('financial-payout-history-payout').filter({ hasText: 'Void' }).waitFor();
  await one.press('financial-payout-history-back');
  // Both filters apply to the same row: it must be Aisha's, and with the whole amount again.
  await one.at('financial-payouts-person').filter({ hasText: 'Aisha Khan' }).filter({ hasText: '$4.00' }).waitFor();
});
