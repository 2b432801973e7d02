/*
 * Runs Additions on PickerLines under a fake clock, and checks what the order is handed and when.
 * Each hand-over lands in `sent` as pairs of item id and quantity, so an empty list means that the
 * order has heard nothing. The cases differ in how the caller answers a tap: not at all, late,
 * with a failure, or by refusing.
 */
import { Item } from '@/models/catalog/Item';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import { Additions } from './Additions';
import { unitOf } from './lines';
import { PickerLines } from './PickerLines';
import type { PickerProps } from './PickerProps';

jest.mock('@/foundation/logs/errors', () => ({ error: jest.fn() }));

const item = (id: number) => new Item().deserialize({ id, name: `Item ${id}`, price: id });
const [tea, cake] = [item(1), item(2)];

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const open = (onItemAdded?: PickerProps['onItemAdded'], isLive = true) => {
  const sent: [number | null, number | null][][] = [];
  const lines = new PickerLines(
    products => sent.push(products.map(({ itemId, quantity }) => [itemId, quantity])),
    () => isLive,
  );
  return { sent, lines, additions: new Additions(lines, () => ({ onItemAdded })) };
};

it('hands over a burst of taps once, 180 ms after the last', () => {
  const { sent, lines, additions } = open();
  // Each tap comes 179 ms after the one before and starts the wait anew; the single millisecond at
  // the end completes 180.
  for (const one of [tea, tea, cake, tea]) {
    additions.add(one);
    jest.advanceTimersByTime(179);
  }
  expect(lines.quantityOf(1)).toBe(3);
  expect(sent).toEqual([]);
  jest.advanceTimersByTime(1);
  expect(sent).toEqual([
    [
      [1, 3],
      [2, 1],
    ],
  ]);
});

it('hands over at once when asked, and only what has changed', () => {
  const { sent, lines, additions } = open(undefined, false);
  additions.add(tea);
  jest.advanceTimersByTime(1000);
  expect(sent).toEqual([]);
  // The second flush finds nothing changed, and lines that come from the order through follow are
  // not sent back to it.
  lines.flush();
  lines.flush();
  lines.follow([unitOf(cake)]);
  jest.advanceTimersByTime(1000);
  expect(sent).toEqual([[[1, 1]]]);
});

it('makes waiting changes again on the lines that the order has meanwhile', () => {
  const { sent, lines, additions } = open();
  lines.follow([unitOf(cake), unitOf(tea)]);
  additions.add(tea);
  additions.takeBack(cake);
  // The cake was given a price in the cart, and another was added there.
  lines.follow([Object.assign(unitOf(cake), { price: 1 }), unitOf(cake), unitOf(tea)]);
  // Tea goes from 1 to 2 and one of two cakes is removed. The steps are repeated, as the earlier
  // totals would lose the cake added meanwhile.
  jest.advanceTimersByTime(180);
  expect(sent).toEqual([
    [
      [2, 1],
      [1, 2],
    ],
  ]);
});

it('asks a slow caller about each tap in turn, with the lines as they are then', async () => {
  const asked: number[][] = [];
  const onItemAdded = async (_: OrderProduct, all: OrderProduct[]) => {
    asked.push(all.map(({ quantity }) => quantity!));
    // The cake is the second question: its failure keeps it out, yet the tea waiting behind it
    // still gets its turn.
    if (asked.length === 2) throw new Error('no connection');
    return true;
  };
  const { lines, additions } = open(onItemAdded);
  for (const one of [tea, cake, tea]) additions.add(one);
  await jest.advanceTimersByTimeAsync(0);
  expect(asked).toEqual([[1], [1, 1], [2]]);
  expect([lines.quantityOf(1), lines.quantityOf(2)]).toEqual([2, 0]);
});

it('leaves lines to a caller who has taken them, with what was tapped before', () => {
  const taken: number[] = [];
  const onItemAdded = (line: OrderProduct, all: OrderProduct[]) => {
    if (line.itemId === 1) return true;
    taken.push(all.length);
    return false;
  };
  const { sent, lines, additions } = open(onItemAdded);
  additions.add(tea);
  additions.add(cake);
  jest.advanceTimersByTime(1000);
  // The refused cake came together with the tea, so the caller has both and nothing is left to
  // hand over.
  expect(taken).toEqual([2]);
  expect(sent).toEqual([]);
  expect(lines.quantityOf(1)).toBe(1);
});
