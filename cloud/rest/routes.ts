import { ConnectionUrl, type UrlKey } from '@/api/urls/ConnectionUrl';

/** Where a path leads: to an account, and there to what rules and collections answer for. */
export interface Route {
  /** The placeholders of the address by name; of an address without rules those of the account only. */
  params: Record<string, string>;
  /** Names the account by its public code: an address for everybody. */
  isPublic: boolean;
  /** The addresses that stand at this path; they may differ in their query. */
  keys: UrlKey[];
  /** The path below the account, and below the member of the team whom it is about. */
  steps: string[];
  member: string | null;
}

/** What a path says of a collection: `items/12/category` is about the category of item 12. */
export interface Place {
  collection: string;
  id: string | null;
  word: string | null;
  /** The record in which the collection stands, or the member of the team. */
  within: string | null;
}

const ACCOUNT = /^\/v1\/(public\/)?(?:(users|businesses)\/([^/]+)\/|system\/)(?:users\/([^/]+)\/)?(.+)$/;

const NAMES: Record<string, string> = {
  users: 'userId',
  businesses: 'businessId',
  'public users': 'userCode',
  'public businesses': 'businessCode',
};

interface Address {
  pattern: RegExp;
  names: string[];
  keys: UrlKey[];
  /** Fixed words win over placeholders: `orders/totals` is not an order called totals. */
  fixed: number;
}

function compile(): Address[] {
  const addresses = new Map<string, Address>();
  for (const [key, template] of Object.entries(ConnectionUrl) as [UrlKey, string][]) {
    const path = template.split('?')[0];
    const shape = path.replace(/:\w+/g, ':');
    const known = addresses.get(shape);
    if (known) known.keys.push(key);
    else
      addresses.set(shape, {
        pattern: new RegExp(`^/${path.replace(/:\w+/g, '([^/]+)')}$`),
        names: [...path.matchAll(/:(\w+)/g)].map(([, name]) => name),
        keys: [key],
        fixed: path.split('/').filter(part => !part.startsWith(':')).length,
      });
  }
  return [...addresses.values()].sort((a, b) => b.fixed - a.fixed);
}
const addresses = compile();

/** The same path for a business, whose rules serve professionals who work alone, too. */
const asBusiness = (path: string) => path.replace(/^\/v1\/(public\/)?users\//, '/v1/$1businesses/');

function addressOf(path: string) {
  for (const { pattern, names, keys } of addresses) {
    const match = pattern.exec(path);
    if (match) return { keys, params: Object.fromEntries(names.map((name, at) => [name, match[at + 1]])) };
  }
  return { keys: [], params: {} };
}

export function findRoute(encoded: string): Route | null {
  const path = decodeURIComponent(encoded);
  const { keys, params } = addressOf(path);
  const [, isPublic, kind, account, member = null, rest] = ACCOUNT.exec(path) ?? [];
  if (!keys.length && !rest) return null;
  const named = kind ? { [NAMES[isPublic ? `public ${kind}` : kind]]: account } : {};
  return {
    params: { ...params, ...named },
    isPublic: !!isPublic || (!!rest && !kind),
    keys: kind === 'users' ? [...keys, ...addressOf(asBusiness(path)).keys] : keys,
    steps: rest?.split('/') ?? [],
    member,
  };
}

const isId = (step = '') => /^\d+$/.test(step);

/** The longest name that is known wins: `orders/attachments` is a collection within one, `orders/totals` is none. */
export function placeOf({ steps, member }: Route, isKnown: (collection: string) => boolean): Place | null {
  for (let end = steps.length; end > 0; end--) {
    const above = steps.slice(0, end);
    const collection = above.filter(step => !isId(step)).join('/');
    if (isId(above.at(-1)) || !isKnown(collection)) continue;
    const [id, words] = isId(steps[end]) ? [steps[end], steps.slice(end + 1)] : [null, steps.slice(end)];
    const within = above.findLast(isId) ?? member;
    return words.some(isId) ? null : { collection, id, word: words.join('/') || null, within };
  }
  return null;
}
