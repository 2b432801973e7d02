import type { Records, Row } from '../../rest/records';
import { activeOf, NODES } from './organization';

/** The groups of an organization with their people, read once. */
export class Tree {
  readonly nodes: Row[];
  private readonly members: Row[];
  private readonly children = new Map<number | null, Row[]>();

  constructor(records: Records, organizationId: number) {
    this.nodes = records.list(NODES, 'system', { organizationId });
    this.members = activeOf(records, organizationId);
    for (const node of this.nodes) this.children.set(node.parentId, [...this.childrenOf(node.parentId), node]);
  }

  childrenOf = (id: number | null): Row[] => this.children.get(id) ?? [];
  get = (id: number) => this.nodes.find(node => node.id === id);

  /** With all groups below it, each after the one that holds it. */
  subtreeOf = (node: Row): Row[] => [node, ...this.childrenOf(node.id).flatMap(this.subtreeOf)];

  /** From the outermost one to the one that holds it. */
  ancestorsOf = (node: Row): Row[] => {
    const parent = this.get(node.parentId);
    return parent ? [...this.ancestorsOf(parent), parent] : [];
  };

  /** The memberships of those who work in the very group; the outermost one is everybody's. */
  peopleIn = ({ id, parentId }: Row): Row[] =>
    parentId === null ? this.members : this.members.filter(({ nodeIds }) => nodeIds.includes(id));

  /** Everybody in these groups and below them, each once. */
  peopleBelow(nodes: Row[]): Row[] {
    const people = new Set(nodes.flatMap(this.subtreeOf).flatMap(this.peopleIn));
    return this.members.filter(member => people.has(member));
  }
}
