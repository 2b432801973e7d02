/*
 * Drives the picker through its rendered cells and its ref, and compares what the cells show with
 * what `onCompleted` receives. `open` mounts it with three items inside a sheet host and writes
 * each delivery down as one string, such as '2 Tea, 1 Soda'. Timers are faked, so a test presses
 * or scans, moves the clock on with `settle`, and then reads `sent`. An expectation placed before
 * `settle` therefore shows what happens at once, and one after it what had to wait.
 */
import { act, fireEvent, render } from '@testing-library/react';
import React from 'react';
import { Item } from '@/models/catalog/Item';
import { Order } from '@/models/orders/Order';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import AppearanceProvider from '@/ui/base/AppearanceContext';
import { SheetHost } from '@/ui/sheets/SheetHost';
import { unitOf } from './lines';
import type { PickerProps } from './PickerProps';
import SearchItemSelectorComponent from './SearchItemSelectorComponent';

const hot = { id: 1, name: 'Hot drinks' };
const cold = { id: 2, name: 'Cold drinks' };
/**
 * The price equals the id, so a label such as 'Soda, $3.00' follows from item 3.
 */
const item = (id: number, name: string, itemCategory: object & { id: number }, fields: object = {}) =>
  new Item().deserialize({
    id,
    name,
    price: id,
    currency: 'usd',
    itemCategory,
    itemCategoryId: itemCategory.id,
    ...fields,
  });
const tea = item(1, 'Tea', hot, { barcode: '4001' });
const juice = item(2, 'Jus d’açaí', cold);
const soda = item(3, 'Soda', cold);
const catalogItems = [tea, juice, soda];

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * One second outlasts both the 80 ms of the search field and the 180 ms before lines are handed
 * over. The async form also lets promises resolve between timers.
 */
const settle = (ms = 1000) => act(() => jest.advanceTimersByTimeAsync(ms));
const open = async (props: PickerProps = {}) => {
  const picker = React.createRef<InstanceType<typeof SearchItemSelectorComponent>>();
  const sent: string[] = [];
  // One entry for each call, so the length of `sent` also tells how often the caller was told.
  const onCompleted: PickerProps['onCompleted'] = lines =>
    void sent.push(lines.map(({ name, quantity }) => `${quantity} ${name}`).join(', '));
  const draw = (changes: PickerProps = {}) => (
    <AppearanceProvider>
      <SheetHost>
        <SearchItemSelectorComponent
          ref={picker}
          {...{ catalogItems, onCompleted, showCategories: true, testIDPrefix: 'pick' }}
          {...props}
          {...changes}
        />
      </SheetHost>
    </AppearanceProvider>
  );
  const view = render(draw());
  await settle();
  return {
    ...view,
    picker: picker.current!,
    sent,
    // Renders the same instance again, so `componentDidUpdate` sees the difference. Changes start
    // from the props given to `open` and do not add up over several calls.
    change: (changes: PickerProps) => view.rerender(draw(changes)),
    press: (testID: string) => fireEvent.click(view.getByTestId(testID)),
    // Lists the names in the order of `catalogItems`, not in their order on the screen.
    shown: () => catalogItems.filter(({ id }) => view.queryByTestId(`pick-item-${id}`)).map(({ name }) => name),
    labelOf: (id: number) => view.getByTestId(`pick-item-${id}`).getAttribute('aria-label'),
  };
};

it('shows each tap at once, and tells the caller when the tapping has paused', async () => {
  const { press, labelOf, sent } = await open({ extended: true });
  for (let tap = 0; tap < 3; tap++) press('pick-item-1');
  press('pick-item-3');
  // Takes one tea back: 3 - 1 leaves the 2 in the label.
  press('pick-item-1-control-1');
  expect([labelOf(1), labelOf(2), labelOf(3)]).toEqual(['Tea, $1.00, 2', 'Jus d’açaí, $2.00', 'Soda, $3.00, 1']);
  expect(sent).toEqual([]);
  await settle();
  expect(sent).toEqual(['2 Tea, 1 Soda']);
});

it('follows the order of its caller without an echo', async () => {
  const { change, labelOf, sent } = await open({ extended: true });
  // A new `Order` each time, because the picker compares orders by identity.
  change({ order: Object.assign(new Order(), { products: [unitOf(soda)] }) });
  expect(labelOf(3)).toBe('Soda, $3.00, 1');
  change({ order: Object.assign(new Order(), { products: [] }) });
  expect(labelOf(3)).toBe('Soda, $3.00');
  await settle();
  expect(sent).toEqual([]);
});

it('finds items by category and by what is typed, accents or not, also the digits of a label', async () => {
  const { press, shown, getByTestId } = await open({ extended: true, showSearchBar: true });
  const find = async (value: string) => {
    fireEvent.change(getByTestId('pick-search-input'), { target: { value } });
    await settle();
    return shown();
  };
  press('pick-category-2');
  expect(shown()).toEqual(['Jus d’açaí', 'Soda']);
  expect(await find('ACAI')).toEqual(['Jus d’açaí']);
  // Tea belongs to category 1 although category 2 was pressed: typed text is not held to the
  // pressed category.
  expect(await find('tea')).toEqual(['Tea']);
  // '400' is part of the barcode '4001', while '4002' is not.
  expect(await find('400')).toEqual(['Tea']);
  expect(await find('4002')).toEqual([]);
});

it('puts what is scanned straight into the order, and says what is unknown or stays unseen behind its sheet', async () => {
  const onUnknownCode = jest.fn();
  const onScannedUnseen = jest.fn();
  const { picker, sent, queryByTestId } = await open({
    order: Object.assign(new Order(), { products: [unitOf(soda)] }),
    onUnknownCode,
    onScannedUnseen,
  });
  // The sheet is closed here, so the addition is sent after the pause without anyone confirming.
  // The spaces around the code are trimmed.
  act(() => picker.loadItemFromBarcode(' 4001 '));
  act(() => picker.loadItemFromBarcode('404'));
  await settle();
  expect(sent).toEqual(['1 Soda, 1 Tea']);
  expect(onUnknownCode.mock.calls).toEqual([['404']]);
  expect(queryByTestId('pick-item-1')).toBeNull();
  expect(onScannedUnseen).not.toHaveBeenCalled();
  act(() => picker.present());
  await settle();
  act(() => picker.loadItemFromBarcode('4001'));
  expect(onScannedUnseen.mock.calls.map(([item]) => item.name)).toEqual(['Tea']);
});

it('asks which item is meant when a scanned code is part of several', async () => {
  jest.spyOn(ApplicationManager.getInstance(), 'isScannerSkuBestMatchEnabled').mockReturnValue(true);
  // Gives the skus COLD-0 and COLD-1, so that 'cold' fits both.
  const coded = [juice, soda].map((one, at) => one.copyWith({ sku: `COLD-${at}` }));
  const { picker, sent, getAllByTestId } = await open({ extended: true, catalogItems: [tea, ...coded] });
  act(() => picker.loadItemFromBarcode('cold'));
  await settle();
  expect(sent).toEqual([]);
  fireEvent.click(getAllByTestId('pick-control-1')[1]);
  await settle();
  expect(sent).toEqual(['1 Soda']);
});

it('keeps the taps of an open sheet until it is closed, however that happens', async () => {
  const { picker, press, sent } = await open();
  act(() => picker.present({ products: [unitOf(soda)] }));
  await settle();
  press('pick-item-1');
  await settle();
  expect(sent).toEqual([]);
  // Closing by the handle runs the `flush` that `present` gave to the sheet.
  press('pick-handle');
  await settle();
  expect(sent).toEqual(['1 Soda, 1 Tea']);
});

it('hands over the last taps when its place on the screen goes', async () => {
  const { press, unmount, sent } = await open({ extended: true });
  press('pick-item-2');
  // The clock has not moved since the press, so the delivery comes from unmounting and not from
  // the timer.
  unmount();
  expect(sent).toEqual(['1 Jus d’açaí']);
});
