import { ConnectionUrl, type UrlKey } from '@/api/urls/ConnectionUrl';

interface Route {
  pattern: RegExp;
  names: string[];
  /** Calls that differ only in their query share one path. */
  keys: UrlKey[];
  /** The path below the account, which a person's and a business's twin addresses have in common. */
  below: string;
  /** The word that names the collection, and what an address asks of it besides keeping records. */
  collection: string;
  action: string | null;
  /** Fixed words win over placeholders: `orders/totals` is not an order called totals. */
  fixed: number;
}

interface Match extends Pick<Route, 'keys' | 'collection' | 'action'> {
  params: Record<string, string>;
  /** Keys of the twin address; a rule for either serves both. */
  twins: UrlKey[];
  /** An address for everybody, which names the account by its public code. */
  isPublic: boolean;
}

const ACCOUNT = /^v1\/(public\/)?(users|businesses)\/:\//;

function compile(): Route[] {
  const routes = new Map<string, Route>();
  for (const [key, template] of Object.entries(ConnectionUrl) as [UrlKey, string][]) {
    const path = template.split('?')[0];
    const shape = path.replace(/:\w+/g, ':');
    const known = routes.get(shape);
    const below = shape.replace(ACCOUNT, '$1');
    const [collection, ...more] = below.replace(/^public\/|^v1\/\w+\//, '').split('/');
    if (known) known.keys.push(key);
    else
      routes.set(shape, {
        pattern: new RegExp(`^/${path.replace(/:\w+/g, '([^/]+)')}$`),
        names: [...path.matchAll(/:(\w+)/g)].map(([, name]) => name),
        keys: [key],
        below,
        collection,
        action: more.filter(word => word !== ':').join('/') || null,
        fixed: path.split('/').filter(part => !part.startsWith(':')).length,
      });
  }
  return [...routes.values()].sort((a, b) => b.fixed - a.fixed);
}

const routes = compile();
const sameBelow = new Map<string, UrlKey[]>();
for (const { below, keys } of routes) sameBelow.set(below, [...(sameBelow.get(below) ?? []), ...keys]);

/** The keys that stand at a path, with the values of its placeholders. */
export function findRoute(path: string): Match | null {
  for (const { pattern, names, keys, below, collection, action } of routes) {
    const match = pattern.exec(path);
    if (!match) continue;
    const params = Object.fromEntries(names.map((name, at) => [name, decodeURIComponent(match[at + 1])]));
    const twins = (sameBelow.get(below) ?? []).filter(key => !keys.includes(key));
    return { keys, twins, collection, action, params, isPublic: below.startsWith('public/') };
  }
  return null;
}
