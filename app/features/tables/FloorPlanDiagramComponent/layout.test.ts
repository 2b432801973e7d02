/*
 * Checks the geometry of the floor plan with plain objects and no rendering: scale, hit testing,
 * centring and the choice of the coloured part. The expected numbers follow from the margins and
 * the least table size in `layout.ts`, so a change there changes them too.
 */
import type { CanvasObject } from '@/models/tables/canvas';
import { tableKinds, tableOf } from '@/models/tables/furniture';
import { computeBounds, computeSvgDimensions, findTappedTable, middleOf, sizeOf } from './layout';
import { takesStatus } from './surfaces';

/**
 * `left` and `top` are the middle of the table, not its corner.
 */
const table = (id: number, left: number, top: number, width = 100, height = 60): CanvasObject => ({
  ...{ type: 'Rect', left, top, width, height, metadata: { id } },
});

test('a small room is seen whole, and a tap finds the table where it is drawn', () => {
  const objects = [table(1, 0, 0)];
  const content = sizeOf(computeBounds(objects));
  expect(content).toEqual({ width: 188, height: 132 });
  // The width decides: 300 / 188 = 1.596 is less than 600 / 132, and more than the 72 / 60 = 1.2 a
  // finger needs.
  const size = computeSvgDimensions({ width: 300, height: 600 }, content, objects);
  expect([size.svgWidth, size.svgHeight].map(side => side.toFixed(2))).toEqual(['300.00', '210.64']);
  expect(findTappedTable(objects, { x: 150, y: 105 }, size)?.metadata?.id).toBe(1);
  expect(findTappedTable(objects, { x: 20, y: 105 }, size)).toBeUndefined();
  const two = [table(1, 0, 0), table(2, 10, 0)];
  expect(findTappedTable(two, { x: 158, y: 105 }, size)?.metadata?.id).toBe(2);
});

test('small tables make the whole drawing larger', () => {
  const objects = [table(1, 0, 0, 50, 50), table(2, 900, 400, 50, 50)];
  const content = sizeOf(computeBounds(objects));
  // Fitting 1038 units into 300 gives 0.29, so the least size wins: 72 / 50 = 1.44.
  const { svgWidth } = computeSvgDimensions({ width: 300, height: 200 }, content, objects);
  expect((svgWidth / content.width) * 50).toBe(72);
});

test('a polygon lies around its place, wherever its corners were drawn', () => {
  const points = [
    { x: 100, y: 100 },
    { x: 140, y: 100 },
    { x: 140, y: 120 },
  ];
  // Halfway between the extremes, not the average of the corners, which would be 126.7 across.
  expect(middleOf({ type: 'Polygon', points })).toEqual([120, 110]);
  expect(middleOf({ type: 'Path', path: [['M', -5, -5], ['L', 5, 5], ['Z']] })).toEqual([0, 0]);
});

test.each(Object.keys(tableKinds) as (keyof typeof tableKinds)[])(
  'of a table for %s only the top has its colour',
  kind => {
    const group = tableOf(kind, '7', 0, 0, 1);
    const colored = group.objects!.filter(shape => takesStatus(shape, group));
    expect(colored).toHaveLength(1);
    expect(colored[0]).toBe(group.objects!.at(-2));
  },
);
