import type { UrlKey } from '@/api/urls/ConnectionUrl';
import type { Shape } from './fields';
import type { Records } from './records';
import type { Kept, Rule } from './who';

type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

/** What the cloud does of its own at an address, by method and key: `'POST ORDER_CREATE': byCustomerToo(…)`. */
export type Rules = Partial<Record<`${Method} ${UrlKey}`, Rule>>;
/** Collections by the word that stands in the path after the account: `item-categories`. */
export type Resources = Record<string, Kept>;

/**
 * What becomes of what devices write into live documents themselves, by the names along the path: `workstations/tasks`.
 * It gets the whole document.
 */
export type Heard = Record<string, (records: Records, data: Record<string, any>) => void>;

/** One subject of the REST API: a file in `families/`, and a line in `families.ts`. */
export interface Family {
  rules?: Rules;
  resources?: Resources;
  /** What the records of those collections are that have no address of their own. */
  models?: Record<string, Shape>;
  /** Fields by which such records are found, whoever's they are: each has an index. */
  links?: Record<string, string[]>;
  heard?: Heard;
}

/** All families as one; whatever two of them claim would be answered by either, so that stops the start. */
export function joinFamilies(families: Record<string, Family>): Required<Family> {
  const joined: Required<Family> = { rules: {}, resources: {}, models: {}, links: {}, heard: {} };
  const claimedBy = new Map<string, string>();
  for (const [family, one] of Object.entries(families))
    for (const part of ['rules', 'resources', 'models', 'links', 'heard'] as const) {
      for (const name of Object.keys(one[part] ?? {})) {
        const other = claimedBy.get(`${part} ${name}`);
        if (other) throw new Error(`The families ${other} and ${family} both answer for ${name}`);
        claimedBy.set(`${part} ${name}`, family);
      }
      Object.assign(joined[part], one[part]);
    }
  return joined;
}
