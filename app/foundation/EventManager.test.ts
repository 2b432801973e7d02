import { EventManager, EventType } from './EventManager';
import { provideReporting } from './logs/reporting';

const { SCANNER_RECEIVE_CHANGED, ORDER_TOTAL } = EventType;
const bus = EventManager.getInstance();
const reporting = { record: jest.fn(), crash: jest.fn() };
beforeAll(() => provideReporting(reporting));

it('calls the handlers of an event in the order in which they subscribed, with the same payload', () => {
  const heard: unknown[] = [];
  const subscriptions = ['A', 'B', 'C'].map(name =>
    bus.subscribeEvent(SCANNER_RECEIVE_CHANGED, payload => heard.push([name, payload])),
  );
  const payload = { code: '750' };
  subscriptions[1].unsubscribe();
  // The second call must do nothing. Without the index check, splice(-1, 1) would take C, the last
  // in the list, away.
  subscriptions[1].unsubscribe();
  bus.dispatchEvent(ORDER_TOTAL);
  bus.dispatchEvent(SCANNER_RECEIVE_CHANGED, payload);
  expect(heard).toEqual([
    ['A', payload],
    ['C', payload],
  ]);
  // toEqual compares contents only; toBe shows that the very same object arrives.
  expect((heard as [string, object][])[0][1]).toBe(payload);
  for (const subscription of subscriptions) subscription.unsubscribe();
});

it('stays in order while handlers come, go and fail', () => {
  const heard: string[] = [];
  const subscriptions = [
    bus.subscribeEvent(ORDER_TOTAL, () => {
      heard.push('leaves');
      subscriptions[0].unsubscribe();
      // The dispatch walks a filtered copy, so this one is still visited, but its listener is null
      // by then.
      subscriptions[2].unsubscribe();
      // Joins the real list, not the copy being walked, so it first hears the second dispatch.
      subscriptions.push(bus.subscribeEvent(ORDER_TOTAL, () => heard.push('newcomer')));
    }),
    bus.subscribeEvent(ORDER_TOTAL, () => {
      throw new Error('broken screen');
    }),
    bus.subscribeEvent(ORDER_TOTAL, () => heard.push('sent away')),
    bus.subscribeEvent(ORDER_TOTAL, () => heard.push('last')),
  ];
  bus.dispatchEvent(ORDER_TOTAL);
  expect(heard).toEqual(['leaves', 'last']);
  expect(reporting.crash).toHaveBeenCalledWith(new Error('broken screen'));
  bus.dispatchEvent(ORDER_TOTAL);
  expect(heard.slice(2)).toEqual(['last', 'newcomer']);
  for (const subscription of subscriptions) subscription.unsubscribe();
});

it('reports a handler that fails only later', async () => {
  const subscription = bus.subscribeEvent(ORDER_TOTAL, async () => {
    await null;
    throw new Error('no network');
  });
  bus.dispatchEvent(ORDER_TOTAL);
  subscription.unsubscribe();
  // A timeout runs after pending promise callbacks, so the rejection has been reported by then.
  await new Promise(resolve => setTimeout(resolve));
  expect(reporting.crash).toHaveBeenCalledWith(new Error('no network'));
});
