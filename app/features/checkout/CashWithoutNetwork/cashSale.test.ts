/** @jest-environment node */
import { openTestPrinting, type TestPrinting } from '@/features/printing/testing';
import type { Order } from '@/models/orders/Order';

/**
 * One box serves the whole file, while beforeEach replaces till, so a test may cut off or restart
 * its till without touching the next one.
 */
let box: Awaited<ReturnType<typeof openTestPrinting>>;
let till: TestPrinting;
beforeAll(async () => {
  box = await openTestPrinting();
});
beforeEach(async () => {
  till = await box.startNew();
  await till.choose('Counter');
});
afterEach(() => jest.restoreAllMocks());
afterAll(() => box.close());

/** As the till has it while it is being sold: extras are no part of the price of a line. */
async function draftOf(name: string, extras: object[]): Promise<Order> {
  const { OrderProduct } = await import('@/models/orders/OrderProduct');
  const { Order } = await import('@/models/orders/Order');
  const businessId = till.app.getBusiness()!.id;
  const categories = await till.client.retrieveItemsCategories(null, businessId);
  // The name must be on the menu of the test business: find gives undefined otherwise, and the
  // exclamation mark only quiets the type checker.
  const item = categories.flatMap(({ items }) => items ?? []).find(one => one.name === name)!;
  const line = new OrderProduct().loadFromItem(item).copyWith({ orderReference: 'a line', modifiersDetails: extras });
  return new Order().deserialize({ businessId, currency: 'usd' }).copyWith({ products: [line] });
}

/** Until the mocks are restored. The printers of the house still answer. */
const cutOff = () =>
  jest
    .spyOn(till.client.http, 'request')
    .mockRejectedValue(Object.assign(new Error('Network Error'), { name: 'AxiosError' }));

test('a receipt without a network says what each line costs, and no number that there is not', async () => {
  const { printSold, sellForCash } = await import('./cashSale');
  const latte = await draftOf('Latte', [{ name: 'Extra Shot', price: 1, quantity: 1 }]);
  // The draft has to be made before this, since draftOf fetches the catalogue through the same
  // client.
  cutOff();
  // There are no tips, so 6.48 is due: the sale is kept with cashMinor 648 and tenderedMinor 1000,
  // and the change comes to 3.52.
  const sold = await sellForCash({ order: latte.copyWith({ subtotal: 6, tax: 0.48, total: 6.48 }), lostAct: null }, 10);
  const print = await printSold(sold);
  // printSold answers null where it has printed by itself or cannot print, and a function where
  // people are asked first; the optional call covers both.
  await print?.();
  const [receipt] = await till.paper('Counter');
  // The line shows 5.00 without its extra, the extra shows 1.00 below it, and only the subtotal
  // adds them up to 6.00.
  expect(receipt).toMatch(/1 Latte +\$5\.00\n +1 Extra Shot +\$1\.00\n-+\nSubtotal +\$6\.00/);
  expect((await till.paper('Counter')).join() + (await till.paper('Bar')).join()).not.toContain('null');
});

test('a till that dies right after a sale tells the kitchen at its next start, and once', async () => {
  const { LiteCheckoutManager } = await import('../LiteCheckoutManager/LiteCheckoutManager');
  const order = await draftOf('Butter Croissant', []);
  cutOff();
  const payment = { cashMinor: 459, tenderedMinor: 500 };
  const priced = order.copyWith({ subtotal: 4.25, tax: 0.34, total: 4.59, sequence: 'A001' });
  // Only the keeping is done here. printSold, which asks for the kitchen ticket, is left out, as
  // if the power had gone between the two.
  await LiteCheckoutManager.getInstance().keepSale(priced, payment);

  till = await box.restart();
  // Imported again after the restart, so that the manager is asked for anew instead of reusing the
  // one from before.
  const next = await import('../LiteCheckoutManager/LiteCheckoutManager');
  const checkouts = next.LiteCheckoutManager.getInstance();
  await checkouts.tellKitchens();
  const [saved] = await checkouts.retryPending();
  // After tellKitchens these are two more requests for the same order, yet the list below must
  // hold exactly one ticket.
  for (const _ of [1, 2]) await till.manager.printOrderItemsFromTags(saved);
  expect(await till.paper('Kitchen')).toEqual([expect.stringContaining('\n1 Butter Croissant\n')]);
});
