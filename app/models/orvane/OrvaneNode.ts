import { Model } from '../Model';

/** Somebody in a group. */
export class OrvanePerson extends Model {
  /** Of her membership. */
  id: number | null = null;
  name: string | null = null;
  resourceUrl: string | null = null;
}

/** A group of an organization: a place, a team, a turn. */
export class OrvaneNode extends Model {
  static override nested = { people: () => OrvanePerson };
  id: number | null = null;
  organizationId: number | null = null;
  /** None for the group that holds all others. */
  parentId: number | null = null;
  name: string | null = null;
  description: string | null = null;
  /** Everybody in it and below it, each once. */
  peopleCount: number | null = null;
  /** Those in the very group: all of them when it is opened, the first ones in a tree. */
  people: OrvanePerson[] = [];
}
