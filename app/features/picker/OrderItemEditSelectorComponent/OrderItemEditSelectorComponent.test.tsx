/*
 * Runs the line editor inside its sheet against the shared OrderManager, while the calls for
 * modifier groups and warehouses and a few application settings are replaced. Each test opens the
 * editor on line "a", presses elements by their test id and lets faked time pass after each press.
 * Results are read from the order, from onComplete and from the screen. The cases cover required
 * choices, slow or failing reads, and lines that are presented while another is still open.
 */
import { act, createEvent, fireEvent, render } from '@testing-library/react';
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { ModifiersApi } from '@/api/modifiers';
import { ItemManager } from '@/features/draft/caches/ItemManager';
import { OrderManager } from '@/features/draft/OrderManager';
import { Item } from '@/models/catalog/Item';
import { ItemModifierGroup } from '@/models/catalog/ItemModifierGroup';
import { Warehouse } from '@/models/inventory/Warehouse';
import { OrderProduct } from '@/models/orders/OrderProduct';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import AppearanceProvider from '@/ui/base/AppearanceContext';
import { SheetHost } from '@/ui/sheets/SheetHost';
import OrderItemEditSelectorComponent from './OrderItemEditSelectorComponent';

// Reading the groups fails by default in these tests, and ModifierCatalog reports that through
// error; the mock takes those reports.
jest.mock('@/foundation/logs/errors', () => ({ error: jest.fn() }));

/**
 * Required once and allowed once, so exactly one size has to be chosen and a second press replaces
 * the first.
 */
const size = {
  id: 1,
  name: 'Size',
  requiredQuantity: 1,
  maxQuantity: 1,
  modifiers: [
    { id: 10, name: 'Small', price: 0 },
    { id: 11, name: 'Large', price: 1.25 },
  ],
};
/**
 * This latte brings its group complete with modifiers, so there is something to choose from even
 * when nothing could be read.
 */
const latte = new Item().deserialize({
  id: 5,
  name: 'Latte',
  price: 5,
  currency: 'usd',
  itemModifierAssignations: [{ itemModifierGroupId: 1, itemModifierGroup: size }],
});

const order = OrderManager.getInstance();
/**
 * ModifierCatalog calls this method in professional mode; in other modes it asks
 * retrieveModifiersGroupsPublic, which is not replaced here.
 */
const retrieve = jest.spyOn(ConnectionManager.getInstance(ModifiersApi), 'retrieveModifiersGroups');

beforeEach(() => {
  jest.useFakeTimers();
  retrieve.mockRejectedValue(new Error('no connection'));
  order.initializeForSale(null, null);
  // The fixed reference lets a test find the line again after the editor has replaced it with an
  // edited copy.
  order.setProductsUnassigned([Object.assign(new OrderProduct().loadFromItem(latte), { orderReference: 'a' })]);
});
afterEach(() => jest.useRealTimers());

/**
 * Faked time moves only when told to. The async variant also lets promises run between the timers,
 * so mocked answers arrive within this second.
 */
const settle = () => act(() => jest.advanceTimersByTimeAsync(1000));
const open = async () => {
  const editor = React.createRef<InstanceType<typeof OrderItemEditSelectorComponent>>();
  const onComplete = jest.fn();
  const view = render(
    <AppearanceProvider>
      <SheetHost>
        <OrderItemEditSelectorComponent ref={editor} onComplete={onComplete} />
      </SheetHost>
    </AppearanceProvider>,
  );
  // The line is taken from the order at each call, because an edit replaces the object and an
  // older one would show outdated choices.
  const present = async () => {
    act(() => editor.current!.present(order.getProductByReference('a'), null));
    await settle();
  };
  // When several elements carry the same id, the last one in the document is pressed.
  const press = async (testID: string) => {
    const button = view.getAllByTestId(testID).at(-1)!;
    const click = createEvent.click(button);
    // Her finger takes as long as the timers say.
    Object.defineProperty(click, 'timeStamp', { value: Date.now() });
    fireEvent(button, click);
    await settle();
  };
  await present();
  return { ...view, editor: editor.current!, onComplete, present, press };
};
const choices = () => order.getProductByReference('a')?.modifiersDetails?.map(({ name }) => name);

it('lets no line go without what it requires, even while the modifiers cannot be read', async () => {
  const { press, onComplete, getByText, queryByTestId } = await open();
  await press('line-continue');
  expect(getByText('Still to choose in “Size”: 1')).toBeTruthy();
  expect(onComplete).not.toHaveBeenCalled();
  await press('dialog-positive');

  await press('modifier-10');
  // Small and then Large leaves Large alone. The line still reports a price of 5, since the 1.25
  // stays with the modifier.
  await press('modifier-11');
  await press('line-continue');
  expect(choices()).toEqual(['Large']);
  expect(onComplete.mock.calls).toMatchObject([[{ orderReference: 'a', price: 5 }, null]]);
  expect(queryByTestId('line-continue')).toBeNull();
});

describe('while the modifiers are on their way', () => {
  // Replaced as soon as the editor asks for the groups; calling it delivers them, so a test
  // decides when the network answers.
  let send = () => {};
  // The group as lists deliver it: its name and its requirement are known, but not what can be
  // chosen.
  const { modifiers, ...named } = size;
  const listed = new Item().deserialize({
    ...latte.toJSON(),
    itemModifierAssignations: [{ itemModifierGroupId: 1, itemModifierGroup: named }],
  });
  beforeEach(() => {
    const lines = ['a', 'b'].map(orderReference =>
      Object.assign(new OrderProduct().loadFromItem(listed), { orderReference }),
    );
    order.setProductsUnassigned(lines);
    retrieve.mockImplementation(
      () => new Promise(resolve => (send = () => resolve([new ItemModifierGroup().deserialize(size)]))),
    );
  });

  it('waits for what an item requires when somebody is quicker than the network', async () => {
    const { press, onComplete, getByText } = await open();
    await press('line-continue');
    expect(onComplete).not.toHaveBeenCalled();
    // No second press follows. The message has to come from the first one, which was kept until
    // the groups arrived.
    send();
    await settle();
    expect(getByText('Still to choose in “Size”: 1')).toBeTruthy();
    expect(onComplete).not.toHaveBeenCalled();
  });

  it('holds up nobody for longer because she presses again', async () => {
    const { press, onComplete } = await open();
    // Four presses, a second apart. The test above shows that one second does not end the wait, so
    // if each press started it anew, the line would not have gone on by now. The count of one also
    // rules out that several presses each complete it.
    for (let second = 0; second < 4; second++) await press('line-continue');
    expect(onComplete).toHaveBeenCalledTimes(1);
  });

  it('goes on with no other latte than the one for which it was pressed', async () => {
    const { editor, press, queryByText } = await open();
    await press('line-continue');
    // Line "b" is presented while the press on "a" still waits for the groups. That press must not
    // carry over, so their arrival may bring up no message.
    act(() => editor.present(order.getProductByReference('b'), null));
    await press('line-editor-handle');
    send();
    await settle();
    expect(queryByText('Still to choose in “Size”: 1')).toBeNull();
  });
});

it('reads modifiers again at the next opening after it failed, and then no more', async () => {
  // The count starts at zero while the rejection from beforeEach stays, so the first opening
  // fails. The second reads with success and the third needs no reading, which makes two calls.
  retrieve.mockClear();
  const { editor, present, press } = await open();
  retrieve.mockResolvedValue([new ItemModifierGroup().deserialize({ ...size, name: 'Cup' })]);
  for (let opening = 0; opening < 2; opening++) {
    await press('modifier-10');
    await press('line-continue');
    await present();
  }
  expect(retrieve).toHaveBeenCalledTimes(2);
  // The group that was read sets no popUpAutomatically; being required is enough for the editor to
  // open by itself.
  expect(editor.hasAutoPopupModifiers(latte)).toBe(true);
});

it('asks about a line that was pulled away half done: it goes on as it was, or is deleted', async () => {
  const { press, getByTestId, onComplete } = await open();
  await press('line-quantity-plus');
  await press('line-editor-handle');
  // The positive answer returns to the draft, which still holds the 2. The negative one further
  // down removes the line from the order and completes with two nulls.
  await press('dialog-positive');
  expect((getByTestId('line-quantity') as HTMLInputElement).value).toBe('2');
  await press('line-editor-handle');
  await press('dialog-negative');
  expect(order.getOrder()!.products).toEqual([]);
  expect(onComplete.mock.calls).toEqual([[null, null]]);
});

it('asks about each of two lattes that were scanned in a row, unless one has gone meanwhile', async () => {
  const { editor, press, queryByTestId } = await open();
  const scan = (orderReference: string) => {
    const latteNow = Object.assign(new OrderProduct().loadFromItem(latte), { orderReference });
    order.setProductsUnassigned([...order.products, latteNow]);
    act(() => editor.present(order.getProductByReference(orderReference), null));
  };
  // Both are presented while "a" is open and have to wait. "b" leaves the order before its turn,
  // so after "a" the editor moves on to "c": Large belongs to "a" and Small to "c".
  for (const reference of ['b', 'c']) scan(reference);
  order.deleteProduct('b');
  await press('modifier-11');
  await press('line-continue');
  await press('modifier-10');
  await press('line-continue');
  expect(order.products.map(line => line.modifiersDetails?.map(({ name }) => name))).toEqual([['Large'], ['Small']]);
  expect(queryByTestId('line-continue')).toBeNull();
});

it('takes a line from no warehouse that was asked about for the line before', async () => {
  const beans = latte.copyWith({ id: 6, name: 'Beans', allowedStock: true, itemModifierAssignations: [] });
  const application = ApplicationManager.getInstance();
  jest.spyOn(application, 'getOwner').mockReturnValue({ userId: 1, businessId: 1 });
  jest.spyOn(application, 'isApplicationModeProfessional').mockReturnValue(true);
  jest.spyOn(application, 'isOrderItemPreferredWarehouse').mockReturnValue(true);
  let answer = (_: Warehouse[]) => {};
  // Stays pending until answer is called, so the warehouses can arrive after the editor has moved
  // to another line.
  const asked = new Promise<Warehouse[]>(resolve => (answer = resolve));
  jest.spyOn(ItemManager.getInstance(), 'getWarehouses').mockReturnValue(asked);
  const line = Object.assign(new OrderProduct().loadFromItem(beans), { orderReference: 'beans' });
  order.setProductsUnassigned([line, ...order.products]);
  const { editor, press } = await open();
  // Line "a" gets its size first, so its required group cannot hold it up when it is presented
  // again below.
  await press('modifier-10');
  await press('line-continue');
  act(() => editor.present(order.getProductByReference('beans'), null));
  await settle();
  await press('line-continue');
  // The beans are still waiting for their warehouses when "a" takes over. The late answer belongs
  // to the beans, so "a" has to finish with a warehouseId of null.
  act(() => editor.present(order.getProductByReference('a'), null));
  await settle();
  answer([
    new Warehouse().deserialize({ id: 1, name: 'Store' }),
    new Warehouse().deserialize({ id: 2, name: 'Cellar' }),
  ]);
  await settle();
  await press('line-continue');
  expect(order.getProductByReference('a')?.warehouseId).toBeNull();
});
