import { ConnectionUrl, type UrlKey } from '@/api/urls/ConnectionUrl';

interface Route {
  pattern: RegExp;
  names: string[];
  /** Calls that differ only in their query share one path. */
  keys: UrlKey[];
  /** The path below the account, which a person's and a business's twin addresses have in common. */
  below: string;
  /** The same word by word: `['items', ':itemId', 'category']`. */
  steps: string[];
  /** Fixed words win over placeholders: `orders/totals` is not an order called totals. */
  fixed: number;
}

export interface Match extends Pick<Route, 'keys' | 'steps'> {
  params: Record<string, string>;
  /** Keys of the same address for a business: its rules serve professionals who work alone, too. */
  twins: UrlKey[];
  /** An address for everybody, which names the account by its public code. */
  isPublic: boolean;
}

const ACCOUNT = /^v1\/(public\/)?(users|businesses)\/:\w+\//;
/** What stands before the collection: the account, or the part of the system, and the member whom it is about. */
const PREFIX = /^v1\/(public\/)?((users|businesses)\/:\w+|system|public)\/(users\/:\w+\/)?|^v1\//;

function compile(): Route[] {
  const routes = new Map<string, Route>();
  for (const [key, template] of Object.entries(ConnectionUrl) as [UrlKey, string][]) {
    const path = template.split('?')[0];
    const shape = path.replace(/:\w+/g, ':');
    const known = routes.get(shape);
    if (known) known.keys.push(key);
    else
      routes.set(shape, {
        pattern: new RegExp(`^/${path.replace(/:\w+/g, '([^/]+)')}$`),
        names: [...path.matchAll(/:(\w+)/g)].map(([, name]) => name),
        keys: [key],
        below: path.replace(ACCOUNT, '$1').replace(/:\w+/g, ':'),
        steps: path.replace(PREFIX, '').split('/'),
        fixed: path.split('/').filter(part => !part.startsWith(':')).length,
      });
  }
  return [...routes.values()].sort((a, b) => b.fixed - a.fixed);
}

const routes = compile();
const ofBusinesses = new Map(
  routes.flatMap(({ below, keys, names }) => (/^business/.test(names[0]) ? [[below, keys]] : [])),
);

/** The keys that stand at a path, with the values of its placeholders. */
export function findRoute(path: string): Match | null {
  for (const { pattern, names, keys, below, steps } of routes) {
    const match = pattern.exec(path);
    if (!match) continue;
    const params = Object.fromEntries(names.map((name, at) => [name, decodeURIComponent(match[at + 1])]));
    const twins = /^user/.test(names[0]) ? (ofBusinesses.get(below) ?? []) : [];
    return { keys, twins, steps, params, isPublic: below.startsWith('public/') };
  }
  return null;
}

/** What a path says of a collection: `items/12/category` is about the category of item 12. */
export interface Place {
  collection: string;
  id: string | null;
  word: string | null;
}

/** The longest name that is known wins: `orders/attachments` is a collection within one, `orders/totals` is none. */
export function placeOf({ steps, params }: Match, isKnown: (collection: string) => boolean): Place | null {
  const isName = (step = '') => step.startsWith(':');
  for (let end = steps.length; end > 0; end--) {
    const collection = steps
      .slice(0, end)
      .filter(step => !isName(step))
      .join('/');
    if (isName(steps[end - 1]) || !isKnown(collection)) continue;
    const [first, ...rest] = steps.slice(end);
    const words = isName(first) ? rest : steps.slice(end);
    const id = isName(first) ? params[first.slice(1)] : null;
    return words.some(isName) ? null : { collection, id, word: words.join('/') || null };
  }
  return null;
}
