/*
 * Places eight tables from the same starting point, each knowing the room and the earlier ones,
 * and checks that none overlap or leave the room.
 */
import { type Box, freePlace } from './freePlace';

const SIZE = { width: 100, height: 80 };
const boxAt = ([x, y]: readonly [number, number]): Box => ({ left: x - 50, top: y - 40, ...SIZE });
const overlap = (one: Box, other: Box) =>
  Math.abs(one.left - other.left) < SIZE.width && Math.abs(one.top - other.top) < SIZE.height;

test('tables that are added one after the other stand beside each other, all within their room', () => {
  const room = { left: -450, top: -210, width: 900, height: 420 };
  const tables: Box[] = [];
  // The first stays at [0, 0]; the second moves 120 up or down, its height of 80 plus the space of
  // 40.
  for (let count = 0; count < 8; count += 1) tables.push(boxAt(freePlace([0, 0], SIZE, [room, ...tables])));
  expect(tables[0]).toEqual(boxAt([0, 0]));
  for (const [at, table] of tables.entries()) {
    expect(tables.slice(at + 1).filter(other => overlap(table, other))).toEqual([]);
    expect(Math.abs(table.left + 50)).toBeLessThan(400);
    expect(Math.abs(table.top + 40)).toBeLessThan(170);
  }
});
