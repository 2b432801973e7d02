/*
 * Checks how answers given in the flow steps end up in the order, and which screen follows. The
 * views are real and share the order and item singletons with the tests, while navigation is
 * replaced by a list that records where they would go. Each test opens steps by index, presses
 * what is shown, and compares the item ids in the order.
 */
import { act, fireEvent, render } from '@testing-library/react';
import { ItemManager } from '@/features/draft/caches/ItemManager';
import { OrderManager } from '@/features/draft/OrderManager';
import { Item } from '@/models/catalog/Item';
import { Screens } from '@/shell/navigation/Screens';
import CustomerKioskFlowStepView from './CustomerKioskFlowStepView';

// Jest lifts this call above the imports. The list declared below may still be used, because its
// name begins with mock and it is read only when a view navigates.
jest.mock('@/shell/navigation/navigate', () => ({
  ...jest.requireActual('@/shell/navigation/navigate'),
  // A plain navigation is recorded as the screen alone, a pushed step together with its index.
  navigate: (...way: unknown[]) => void mockWays.push(way[1]),
  push: (_: unknown, screen: string, { stepIndex }: { stepIndex: number }) => void mockWays.push([screen, stepIndex]),
}));
const mockWays: unknown[] = [];

const order = OrderManager.getInstance();
const items = ItemManager.getInstance();
const card = (itemId: number) => ({ type: 'contentCard', itemId });
/**
 * The first question takes one answer, the second takes several. No option names a next step, so
 * the order of the steps decides.
 */
const flowConfig = {
  steps: [{ options: [card(1), card(2)] }, { multipleSelection: true, options: [card(3), card(4)] }],
};
/**
 * The focus listener is accepted and never called, so a view here does not read its choice from
 * the order again after mounting.
 */
const navigation = { addListener: () => () => {}, isFocused: () => true } as never;

const open = (stepIndex: number) => {
  const params = { workstation: {}, flowConfig, stepIndex };
  const view = render(<CustomerKioskFlowStepView navigation={navigation} route={{ params }} />);
  const press = async (name: string) => {
    // Queries search the whole document, also what other open views show, so a name pressed has to
    // be unique among them.
    fireEvent.click(view.getByText(name));
    // Lets the promises started by the press settle before the test looks at the result.
    await act(async () => {});
  };
  return { press, leave: view.unmount };
};
const ordered = () => order.getOrder()?.products?.map(({ itemId }) => itemId);

beforeEach(() => {
  // The singletons and the list outlive a test, so each one starts with no ways, four items and a
  // fresh order.
  mockWays.length = 0;
  items.items = [1, 2, 3, 4].map(id => new Item().copyWith({ id, name: `Item ${id}`, price: id }));
  order.initializeForCustomerSale(null, null, null);
});

test('another answer takes the place of the first one, and leaves those to other questions', async () => {
  const first = open(0);
  await first.press('Item 1');
  const extras = open(1);
  await extras.press('Item 3');
  await extras.press('Continue');
  extras.leave();
  await first.press('Item 2');
  // Item 1 is in the order, then 3 joins it. Choosing 2 drops 1, which belongs to the same
  // question, and adds 2 behind the 3 that is kept.
  expect(ordered()).toEqual([3, 2]);
  expect(mockWays).toEqual([
    [Screens.CUSTOMER_KIOSK_FLOW_STEP, 1],
    Screens.CUSTOMER_KIOSK_CART,
    [Screens.CUSTOMER_KIOSK_FLOW_STEP, 1],
  ]);
});

test('whoever takes everything back has an empty cart', async () => {
  const before = open(1);
  await before.press('Item 4');
  await before.press('Continue');
  expect(ordered()).toEqual([4]);
  before.leave();
  const after = open(1);
  // The new view has read 4 from the order as chosen, so this press takes it back. With nothing
  // chosen the button changes its words to the ones pressed next.
  await after.press('Item 4');
  await after.press('No, thanks');
  expect(ordered()).toEqual([]);
});

test('two quick presses order one thing, also while the catalog is still to come', async () => {
  const all = items.items;
  items.items = [];
  let arrive = () => {};
  jest.spyOn(items, 'ensureItems').mockImplementation(
    () =>
      new Promise(resolve => {
        // Each request replaces this function. Mounting asks first and the press afterwards, so
        // calling it answers the request of the press. The items are put in place before the
        // promise resolves, since the view reads them right after.
        arrive = () => {
          items.items = all;
          resolve();
        };
      }),
  );
  const params = { workstation: {}, flowConfig, stepIndex: 0 };
  const view = render(<CustomerKioskFlowStepView navigation={navigation} route={{ params }} />);
  // Pressed by test ID, as the cards have no item names to show yet.
  for (const shown of view.getAllByTestId('customer-kiosk-flow-step-card')) fireEvent.click(shown);
  await act(async () => arrive());
  expect([ordered(), mockWays]).toEqual([[1], [[Screens.CUSTOMER_KIOSK_FLOW_STEP, 1]]]);
});
