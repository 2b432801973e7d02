import type { CanvasObject, FurnitureSizes } from './canvas';

// What stands in a room, as the editor of floor plans saves it: every shape is placed by its centre.

// One drawing serves both looks: what is no table is a grey that lets the page shine through.
const FLOOR = 'rgba(148, 163, 184, 0.14)';
const WALL = '#8a99ad';
const WORD = '#7b8798';
const WOOD = 'rgba(138, 153, 173, 0.45)';
const LEAVES = 'rgba(74, 160, 110, 0.55)';
const GLASS = '#7cc4ee';
const WATER = 'rgba(56, 150, 214, 0.3)';
/** Of a table whose state nobody knows. */
const TOP = '#64748b';

const base = { originX: 'center', originY: 'center', strokeWidth: 0 } as const;
type Look = Partial<CanvasObject>;

export const rect = (left: number, top: number, width: number, height: number, look: Look = {}): CanvasObject => ({
  ...{ ...base, type: 'Rect', left, top, width, height, rx: 4, ry: 4, fill: WOOD },
  ...look,
});
const circle = (left: number, top: number, radius: number, look: Look = {}): CanvasObject => ({
  ...{ ...base, type: 'Circle', left, top, radius, width: 2 * radius, height: 2 * radius, fill: WOOD },
  ...look,
});
/** A word is about as wide as its letters are high, times a bit more than half. */
export const word = (left: number, top: number, text: string, look: Look = {}): CanvasObject => {
  const fontSize = look.fontSize ?? 15;
  const box = { width: text.length * fontSize * 0.56, height: fontSize * 1.13 };
  return {
    ...{ ...base, type: 'Text', left, top, text, ...box, fontSize, fontFamily: 'sans-serif', fontWeight: 'bold' },
    ...{ fill: WORD, ...look },
  };
};

// Tables -------------------------------------------------------------------------------------------------------------

const CHAIR = { chairWidth: 14, chairHeight: 28 };
const chair = (left: number, top: number, angle = 0) =>
  rect(left, top, CHAIR.chairWidth, CHAIR.chairHeight, { angle, rx: 6, ry: 6, fill: WALL, opacity: 0.7 });

/** Chairs around, with the way from the middle of the table. */
const around = (count: number, away: number) =>
  Array.from({ length: count }, (_, place) => {
    const turn = (place * 2 * Math.PI) / count;
    return chair(away * Math.cos(turn), away * Math.sin(turn), (place * 360) / count);
  });
const beside = (away: number, places: number[]) => places.flatMap(top => [chair(-away, top), chair(away, top)]);
const along = (away: number, places: number[]) =>
  places.flatMap(left => [chair(left, -away, 90), chair(left, away, 90)]);

interface TableKind {
  seats: number;
  width: number;
  height: number;
  /** The top on which people eat: a width and height, or a radius. */
  top: [width: number, height: number] | number;
  chairs: () => CanvasObject[];
}

/** The tables that the editor offers. */
export const tableKinds = {
  two: { seats: 2, width: 84, height: 64, top: [62, 64], chairs: () => beside(34, [0]) },
  four: { seats: 4, width: 104, height: 76, top: [82, 76], chairs: () => beside(44, [-18, 18]) },
  six: { seats: 6, width: 110, height: 98, top: 45, chairs: () => around(6, 48) },
  eight: { seats: 8, width: 172, height: 92, top: [168, 70], chairs: () => along(37, [-57, -19, 19, 57]) },
} satisfies Record<string, TableKind>;
export type TableKindName = keyof typeof tableKinds;

/** As large as the top allows, so that it is read from afar. */
export const sizeOfLabel = (label: string, width: number) =>
  Math.min(40, Math.floor((width - 12) / (Math.max(label.length, 1) * 0.58)));

/** A table with its chairs and its label. `id` is that of its record; a new one has none yet. */
export function tableOf(kind: TableKindName, label: string, left: number, top: number, id?: number): CanvasObject {
  const { seats, width, height, top: size, chairs }: TableKind = tableKinds[kind];
  const [tableWidth, tableHeight] = typeof size === 'number' ? [2 * size, 2 * size] : size;
  const sizes: FurnitureSizes = { ...CHAIR, tableWidth, tableHeight };
  const look = { fill: TOP, rx: 12, ry: 12 };
  const board =
    typeof size === 'number' ? circle(0, 0, size, { fill: TOP }) : rect(0, 0, tableWidth, tableHeight, look);
  const fontSize = sizeOfLabel(label, tableWidth);
  return {
    ...{ ...base, type: 'Group', left, top, width, height },
    metadata: { ...(id && { id }), label, seats, sizes },
    objects: [...chairs(), board, word(0, 1, label, { fontSize, fill: '#ffffff' })],
  };
}

// The room -----------------------------------------------------------------------------------------------------------

export const floor = (left: number, top: number, width: number, height: number) =>
  rect(left, top, width, height, { rx: 10, ry: 10, fill: FLOOR, stroke: WALL, strokeWidth: 4 });
/** Turned shapes count as if they lay, and would widen the drawing: what stands upright is drawn upright. */
export const pane = (left: number, top: number, width: number, height = 5) =>
  rect(left, top, width, height, { rx: 2, ry: 2, fill: GLASS });
export const hedge = (left: number, top: number, width: number) =>
  rect(left, top, width, 14, { rx: 7, ry: 7, fill: LEAVES });
export const water = (left: number, top: number, width: number, height: number) =>
  rect(left, top, width, height, { rx: 10, ry: 10, fill: WATER });
/** Leaves as they look from above. */
export const plant = (left: number, top: number, size = 34): CanvasObject => ({
  ...{ ...base, type: 'Group', left, top, width: size, height: size },
  objects: [0, 45, 90, 135].map(angle =>
    rect(0, 0, size, size / 3, { angle, rx: size / 6, ry: size / 6, fill: LEAVES }),
  ),
});
export const counter = (left: number, top: number, width: number, height: number) =>
  rect(left, top, width, height, { rx: 10, ry: 10, fill: 'rgba(138, 153, 173, 0.25)', stroke: WALL, strokeWidth: 2 });
export const stool = (left: number, top: number) => circle(left, top, 12, { fill: WALL, opacity: 0.7 });
