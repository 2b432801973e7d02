import { ConnectionUrl, type UrlKey } from '@/api/urls';

interface Route {
  pattern: RegExp;
  names: string[];
  /** Calls that differ only in their query share one path. */
  keys: UrlKey[];
  /** Fixed words win over placeholders: `orders/totals` is not an order called totals. */
  fixed: number;
}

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
        fixed: path.split('/').filter(part => !part.startsWith(':')).length,
      });
  }
  return [...routes.values()].sort((a, b) => b.fixed - a.fixed);
}

const routes = compile();

/** The keys that stand at a path, with the values of its placeholders. */
export function findRoute(path: string): { keys: UrlKey[]; params: Record<string, string> } | null {
  for (const { pattern, names, keys } of routes) {
    const match = pattern.exec(path);
    if (match)
      return { keys, params: Object.fromEntries(names.map((name, at) => [name, decodeURIComponent(match[at + 1])])) };
  }
  return null;
}
