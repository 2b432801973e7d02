/** @jest-environment node */
import { openTestPrinting, type TestPrinting } from '../testing';

let box: Awaited<ReturnType<typeof openTestPrinting>>;
beforeAll(async () => {
  box = await openTestPrinting();
});
afterAll(() => box.close());

/**
 * Asks again every 20 ms and has no limit of its own: a condition that never comes true ends with
 * the timeout of the test.
 */
async function until(isSo: () => Promise<boolean> | boolean) {
  while (!(await isSo())) await new Promise(resolve => setTimeout(resolve, 20));
}

/** A till that also prints for others. It stands for both devices: what it sends goes through the cloud all the same. */
async function openCounter() {
  const counter = await box.startNew();
  await counter.choose('Counter');
  const { ProxyDeviceManager } = await import('../ProxyDeviceManager');
  const { Printer } = await import('@/models/devices/Printer');
  const proxy = ProxyDeviceManager.getInstance();
  const { id } = await proxy.enable('Kitchen tablet');
  // The reference carries the id under which this same till has just been enabled, so a document
  // for "Kitchen" goes to the cloud and comes back to the till's own printer, "Counter".
  const kitchen = new Printer().deserialize({ id: 5, name: 'Kitchen', type: 'proxy-device', reference: `PX:${id}` });
  const send = (text: string) => counter.manager.print(kitchen, [counter.manager.drawText(text)]);
  return { counter, proxy, send };
}

/**
 * HandedOver removes this preference when its last job is dropped, so an empty value means that no
 * document is still on its way.
 */
const isSettled = async (counter: TestPrinting) => !(await counter.preference('PRINTS_HANDED_OVER'));

test('what another device wants on paper comes out once, also while nobody is signed in', async () => {
  const { counter, proxy, send } = await openCounter();
  // With the proxy released, nobody takes requests: the document stays in the cloud and the paper
  // stays empty until initialize() below.
  proxy.release();
  await send('two croissants');
  expect(await counter.paper('Counter')).toEqual([]);

  await counter.app.logoutTransient();
  proxy.initialize();
  await until(async () => (await counter.paper('Counter')).length > 0);
  expect(await counter.paper('Counter')).toEqual(['two croissants']);

  await counter.signIn('elena@harbor.example');
  const { handedOver } = await import('./HandedOver');
  // Listening starts again for the stored job. Only when its end is heard is the job dropped,
  // which isSettled waits for.
  await handedOver.follow();
  await until(() => isSettled(counter));
  expect(counter.outbox.getTroubles()).toEqual([]);
  proxy.release();
});

test('what does not come out there is told where it was wanted, and printed when somebody says so', async () => {
  const { counter, proxy, send } = await openCounter();
  await counter.setMood('Counter', 'off');
  await send('one toast');
  await until(() => counter.outbox.getTroubles().length > 0);
  const [trouble] = counter.outbox.getTroubles();
  // It was "Counter" that failed, but the trouble bears the name of the printer the document was
  // sent to. 'none' says that nothing came out, so printing it again makes no duplicate.
  expect(trouble).toMatchObject({ name: 'Kitchen', paper: 'none', count: 1 });

  await counter.setMood('Counter', 'ready');
  await counter.outbox.retry(trouble);
  await until(async () => (await counter.paper('Counter')).length > 0);
  expect(await counter.paper('Counter')).toEqual(['one toast']);
  await until(() => isSettled(counter));
  proxy.release();
});

test('a station that a device serves gets its tickets there, and later only what has changed', async () => {
  const { counter, proxy } = await openCounter();
  const { TaxesApi } = await import('@/api/taxes');
  const { ConnectionManager } = await import('@/api/ConnectionManager');
  const taxes = ConnectionManager.getInstance(TaxesApi);
  const { businessId } = counter.app.getOwner()!;
  const kitchen = (await taxes.retrieveTags(null, businessId)).find(({ name }) => name === 'Kitchen')!;
  const onlineProxyId = (await counter.app.getProxyDevice())!.id;
  // The station loses its printer and gets the id of this device instead, so its tickets come out
  // at "Counter" and the printer "Kitchen" stays empty.
  await taxes.updateTag(null, businessId, kitchen.copyWith({ printerId: null, printerDetails: null, onlineProxyId }));

  const order = await counter.order(['Butter Croissant', 'Latte']);
  await until(async () => (await counter.paper('Counter')).length > 0);
  // Neither this second call nor the payment brings news for the station, so the one ticket
  // remains the only paper.
  await counter.manager.printOrderItemsFromTags(order);
  await counter.payInCash(order);
  expect(await counter.paper('Counter')).toEqual([expect.stringContaining('Butter Croissant')]);
  expect(await counter.paper('Kitchen')).toEqual([]);
  // The tests share one box, so the station gets its printer back for those that follow.
  await taxes.updateTag(null, businessId, kitchen);
  proxy.release();
});
