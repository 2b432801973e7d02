/*
 * Feeds four appointments to the accumulator and checks the rows, styles and sizes that come out.
 */
import { Service } from '@/models/orders/Service';
import { ServiceSimpleGridAccumulator } from './ServiceSimpleGrid';

const service = (id: number) => new Service().copyWith({ id });

test('appointments stand two by two in their order, and a single row ends the pair before it', () => {
  const rows: any[] = [];
  const grid = new ServiceSimpleGridAccumulator();
  const style = { opacity: 1 };
  grid.appendTo(rows, { service: service(1) }, true);
  // The first one waits for its neighbour.
  expect(rows).toEqual([]);
  grid.appendTo(rows, { service: service(2), style }, true);
  grid.appendTo(rows, { service: service(3) }, true);
  grid.appendTo(rows, { service: service(4), testID: 'alone' }, false);
  grid.flushTo(rows);
  // A pair carries `items` and a single row its own `service`; both become lists of ids.
  const shown = rows.map(({ props }) => (props.items ?? [props]).map((one: any) => one.service.id));
  expect(shown).toEqual([[1, 2], [3], [4]]);
  expect([rows[0].props.style, rows[1].props.style, rows[2].props.testID]).toEqual([style, undefined, 'alone']);
  // 128 against 116: the pair counts the gap below it.
  expect(rows[0].getSize()).toBe(rows[2].getSize() + 12);
});
