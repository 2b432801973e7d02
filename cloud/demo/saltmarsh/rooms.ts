/*
 * Draws the two rooms of the restaurant: the furniture around the tables and the tables
 * themselves, which guests are seated at by label. Positions are centres, measured from the middle
 * of the room: a floor 900 wide at 0 has its side windows at -450. The terrace floor, 368 high
 * around -28, runs from -212 to 156, and the creek below it ends at 212, so both rooms fill the
 * same 900 by 424.
 */
import {
  counter,
  floor,
  hedge,
  pane,
  plant,
  rect,
  stool,
  type TableKindName,
  water,
  word,
} from '@/models/tables/furniture';
import type { Room } from '../Shop';

type Place = [label: string, left: number, top: number];
/**
 * Gives many places one kind: `all('two', ['1', -392, -142])` becomes a single table `{ kind:
 * 'two', label: '1', left: -392, top: -142 }`.
 */
const all = (kind: TableKindName, ...places: Place[]): Room['tables'] =>
  places.map(([label, left, top]) => ({ kind, label, left, top }));

/** Windows on two sides, the bar on the third, and the door beside it. */
const diningRoom: Room = {
  name: 'Dining room',
  around: [
    floor(0, 0, 900, 424),
    ...[-142, -8, 126].map(top => pane(-450, top, 5, 80)),
    ...[-260, -98, 66, 223].map(left => pane(left, -212, 96)),
    counter(404, -72, 50, 250),
    word(404, -72, 'Bar', { angle: 90 }),
    ...[-166, -119, -72, -25, 22].map(top => stool(358, top)),
    pane(380, 212, 90, 8),
    word(380, 190, 'Entrance'),
    plant(304, 184),
    plant(-422, 184),
  ],
  tables: [
    ...all('two', ['1', -392, -142], ['2', -392, -8], ['3', -392, 126]),
    ...all('four', ['4', -260, -142], ['5', -260, -8], ['6', -260, 126]),
    ...all('six', ['7', -98, -108], ['8', -98, 88]),
    ...all('four', ['9', 66, -142], ['10', 66, -8], ['11', 223, -142], ['12', 223, -8]),
    ...all('eight', ['14', 146, 118]),
  ],
};

/** Between the dining room and the creek. */
const terrace: Room = {
  name: 'Terrace',
  around: [
    floor(0, -28, 900, 368),
    water(0, 186, 900, 52),
    word(0, 187, 'Creek'),
    ...[-330, -110, 110, 330].map(left => hedge(left, 148, 190)),
    rect(0, -212, 150, 7, { fill: '#7cc4ee', rx: 2, ry: 2 }),
    word(0, -192, 'Dining room'),
    plant(-420, -184, 44),
    plant(420, -184, 44),
    plant(-140, -186),
    plant(140, -186),
  ],
  tables: [
    ...all('four', ['21', -370, -102], ['22', -370, 42]),
    ...all('six', ['23', -212, -102]),
    ...all('two', ['24', -212, 42], ['25', -72, -102], ['26', 72, -102]),
    ...all('eight', ['27', 0, 42]),
    ...all('six', ['28', 212, -102]),
    ...all('two', ['29', 212, 42]),
    ...all('four', ['30', 370, -102], ['31', 370, 42]),
  ],
};

/**
 * Labels must be unique across both rooms, because parties and the tables to clear name a label
 * without its room.
 */
export const rooms = [diningRoom, terrace];
