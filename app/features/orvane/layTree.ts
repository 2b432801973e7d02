import type { OrvaneNode } from '@/models/orvane/OrvaneNode';

/** One line of the tree, from the first groups below the whole. */
export interface TreeRow {
  node: OrvaneNode;
  /** 1 for the groups right below the whole. */
  depth: number;
  /** The place of its first group among the others: all that stand below that share a colour. */
  branch: number;
  isFirst: boolean;
  /** The depths whose lines lead on to a row further down. */
  through: number[];
  /** Groups below it that the tree does not show. */
  hidden: number;
}

/**
 * Puts the groups below each other, each with the lines that lead to it. Those below the deepest line are found on the page
 * of the group that holds them.
 */
export function layTree(nodes: readonly OrvaneNode[], deepest: number): TreeRow[] {
  const childrenOf = (id: number | null) => nodes.filter(({ parentId }) => parentId === id);
  const countBelow = (id: number | null): number =>
    childrenOf(id).reduce((sum, node) => sum + 1 + countBelow(node.id), 0);
  const lay = (parentId: number | null, depth: number, above: number[], branch: number): TreeRow[] =>
    childrenOf(parentId).flatMap((node, place, { length }) => {
      const through = place < length - 1 ? [...above, depth] : above;
      const own = depth === 1 ? place : branch;
      const isDeepest = depth === deepest;
      const hidden = isDeepest ? countBelow(node.id) : 0;
      const row = { node, depth, branch: own, isFirst: place === 0, through, hidden };
      return [row, ...(isDeepest ? [] : lay(node.id, depth + 1, through, own))];
    });
  const whole = nodes.find(({ parentId }) => parentId === null);
  return whole ? lay(whole.id, 1, [], 0) : [];
}
