/*
 * Checks how layTree orders groups, draws the lines between them and counts what lies below the
 * deepest row.
 */
import { OrvaneNode } from '@/models/orvane/OrvaneNode';
import { layTree } from './layTree';

/** Each group by its number, with that of the one that holds it. */
const tree = (...pairs: [id: number, parentId: number | null][]) =>
  pairs.map(([id, parentId]) => new OrvaneNode().copyWith({ id, parentId }));

it('leads a line past whatever stands between a group and the next one beside it', () => {
  // Group 6 follows 2 under 1, so depth 1 runs on through rows 2 to 5. Group 5 follows 3 under 2,
  // so depth 2 runs on through 3 and 4.
  const rows = layTree(tree([1, null], [2, 1], [3, 2], [4, 3], [5, 2], [6, 1]), 4);
  expect(rows.map(({ node, depth, branch, through }) => [node.id, depth, branch, through])).toEqual([
    [2, 1, 0, [1]],
    [3, 2, 0, [1, 2]],
    [4, 3, 0, [1, 2]],
    [5, 2, 0, [1]],
    [6, 1, 1, []],
  ]);
});

it('counts the groups that lie too deep to be drawn', () => {
  // Row 5 is at depth 4, the deepest, so 6 and 7 count as its 2 hidden groups.
  const rows = layTree(tree([1, null], [2, 1], [3, 2], [4, 3], [5, 4], [6, 5], [7, 6]), 4);
  expect(rows.map(({ node, hidden }) => [node.id, hidden])).toEqual([
    [2, 0],
    [3, 0],
    [4, 0],
    [5, 2],
  ]);
});
