/*
 * Plays a short day of orders, payments and a refund against a test cloud in a temporary
 * directory, then packs its database into cloud/storedDays. The requests go through the REST
 * interface in one member's name, one after another, as payments need the order's id and the
 * refund the transaction's.
 */
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { brotliCompressSync } from 'node:zlib';
import { openTestRest } from '../cloud/rest/testing';
import { STEPS } from '../cloud/steps';

/** Stores a day at the café as this release keeps it, for `cloud/store.test.ts`: once, when `cloud/steps.ts` has grown. */
async function main() {
  const directory = mkdtempSync(join(tmpdir(), 'tandrel-day-'));
  const { store, ask, member, cafe, itemOf } = await openTestRest({}, directory);
  const elena = member('Elena');
  const order = (...products: object[]) =>
    ask(elena, 'POST', 'v1/users/me/orders', { businessId: cafe.id, type: 'local', behavior: 'sale', products });
  const pay = ({ id }: { id: number }, way: string, payment: object) =>
    ask(elena, 'POST', `v1/users/me/orders/${id}/pay-${way}`, payment);

  const breakfast = await order(itemOf('Latte', 2), itemOf('Butter Croissant'));
  // Of the 20 handed over, 4.61 goes back, so the order takes 15.39.
  const { transactions } = await pay(breakfast, 'cash', { tenders: [{ type: 'cash', amount: 20 }], change: 4.61 });
  await ask(elena, 'POST', `v1/businesses/${cafe.id}/transactions/${transactions[0].id}/refund`, { amount: 3 });
  const charge = { resultCode: '00', transactionId: 'T1', maskedPan: '************4242' };
  await pay(await order(itemOf('Sourdough Loaf')), 'card', { amount: 9.18, payload: charge });
  await pay(await order(itemOf('Espresso', 3)), 'cash', { tenders: [{ type: 'cash', amount: 4 }] });
  // This order is never paid, so the day also holds an open one.
  await order(itemOf('Oat Cookie'));

  // Pictures and locked answers are long and say nothing here.
  store.exec("UPDATE files SET body = x''; DELETE FROM kept_requests; VACUUM");
  store.close();
  const day = `cloud/storedDays/${STEPS.length}.sqlite.br`;
  // The name comes from the number of steps, and the flag wx makes the write fail if that day is
  // already stored, so none is overwritten.
  writeFileSync(day, brotliCompressSync(readFileSync(join(directory, 'cloud.sqlite'))), { flag: 'wx' });
  rmSync(directory, { recursive: true });
  console.log(day);
}

main();
