/** @jest-environment node */
import { openTestPrinting, type TestPrinting } from './testing';

// Holds for the hooks as well as the tests, so opening the box may also take up to a minute.
jest.setTimeout(60_000);

let box: Awaited<ReturnType<typeof openTestPrinting>>;
let counter: TestPrinting;
beforeAll(async () => {
  box = await openTestPrinting();
});
beforeEach(async () => {
  counter = await box.startNew();
  await counter.choose('Counter');
});
afterAll(() => box.close());

test('a paid order', async () => {
  const order = await counter.order(['Latte', 'Butter Croissant', 'Cold Brew']);
  const paid = await counter.payInCash(order, 20);
  console.log(
    paid.orderStatus,
    paid.paymentStatus,
    paid.paid,
    paid.total,
    JSON.stringify(paid.transactions),
    paid.userId,
  );
  await counter.manager.printOrder(paid);
  // Only the last paper is shown here; with none at all this logs undefined.
  console.log((await counter.paper('Counter')).at(-1));
  console.log((await counter.paper('Kitchen')).join('\n=====\n'));
  console.log((await counter.paper('Bar')).join('\n=====\n'));
  // A failed print on this device's own printer does not throw from `print`: the outbox keeps the
  // document and lists it here.
  console.log(counter.outbox.getTroubles());
});
