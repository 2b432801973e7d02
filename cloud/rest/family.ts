import type { UrlKey } from '@/api/urls/ConnectionUrl';
import type { Kept, Rule } from './who';

type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

/** What the cloud does of its own at an address, by method and key: `'POST ORDER_CREATE': byCustomerToo(…)`. */
export type Rules = Partial<Record<`${Method} ${UrlKey}`, Rule>>;
/** Collections by the word that stands in the path after the account: `item-categories`. */
export type Resources = Record<string, Kept>;

/** One subject of the REST API: a file in `families/`, and a line in `families.ts`. */
export interface Family {
  rules?: Rules;
  resources?: Resources;
}

/** All families as one; whatever two of them claim would be answered by either, so that stops the start. */
export function joinFamilies(families: Record<string, Family>): Required<Family> {
  const joined: Required<Family> = { rules: {}, resources: {} };
  const claimedBy = new Map<string, string>();
  for (const [family, { rules = {}, resources = {} }] of Object.entries(families)) {
    for (const name of [rules, resources].flatMap(Object.keys)) {
      const other = claimedBy.get(name);
      if (other) throw new Error(`The families ${other} and ${family} both answer for ${name}`);
      claimedBy.set(name, family);
    }
    Object.assign(joined.rules, rules);
    Object.assign(joined.resources, resources);
  }
  return joined;
}
