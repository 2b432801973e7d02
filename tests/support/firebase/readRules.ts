import { transformSync } from '@babel/core';

// Firestore's rules are written in a language of their own, which only Google's servers run. It looks so much like
// JavaScript that a few changes make that of it. This tells what the conditions say, and not whether Google takes them, or
// can prove them for a whole query.

type Way = 'get' | 'list' | 'create' | 'update' | 'delete';
type Fields = Record<string, unknown>;

export interface Asked {
  auth: { uid: string; token: Fields } | null;
  /** Null where there is no document. */
  before: Fields | null;
  after?: Fields | null;
  /** What stands at other paths. */
  others?: Record<string, Fields>;
}

/** The server's clock, while a question is asked. */
export const NOW = 1;

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);

const ofLists = (list: unknown[]) => ({
  size: () => list.length,
  hasOnly: (others: unknown[]) => list.every(one => [...others].includes(one)),
  removeAll: (others: unknown[]) => wrap(list.filter(one => ![...others].includes(one))),
});
const ofMaps = (map: Fields) => ({
  keys: () => wrap(Object.keys(map)),
  values: () => wrap(Object.values(map)),
  diff: (other: Fields) => ({
    affectedKeys: () =>
      wrap(Object.keys({ ...map, ...other }).filter(key => !isSame(map[key], key in other ? other[key] : undefined))),
  }),
});

/** A list has what it holds, and whoever asks for a field that is not there gets a failure. */
function wrap(value: any): any {
  if (!value || typeof value !== 'object' || value instanceof Date) return value;
  const methods: Fields = Array.isArray(value) ? ofLists(value) : ofMaps(value);
  return new Proxy(value, {
    get(_, key) {
      if (key in value && (typeof key === 'symbol' || Object.hasOwn(value, key))) return wrap(value[key]);
      if (typeof key === 'symbol' || key === 'toJSON') return undefined;
      if (key in methods) return methods[key];
      throw new Error(`There is no ${key}`);
    },
  });
}

/** One side that fails decides nothing where the other does. */
function either(decides: boolean, sides: (() => unknown)[]) {
  let failure: unknown;
  for (const side of sides)
    try {
      if (side() === decides) return decides;
    } catch (thrown) {
      failure ??= thrown;
    }
  if (failure) throw failure;
  return !decides;
}

const PATH = /\/databases\/\$\(database\)\/documents\/((?:[\w/]|\$\(\w+\))+)/g;
const asScript = (rules: string) =>
  rules
    .replace(/^rules_version.*$/m, '')
    .replace('service cloud.firestore', '')
    .replace(PATH, (_, path) => `\`${path.replace(/\$\((\w+)\)/g, '$${$1}')}\``)
    .replace(/match (\/\S+) \{/g, (_, path) => `for (const [${path.match(/(?<=\{)\w+/g)}] of match('${path}')) {`)
    .replace(/allow ([\w, ]+): if ([^;]+);/g, (_, ways, condition) => `allow('${ways}', () => (${condition}));`);

const isIn = (one: string, all: any) => (Array.isArray(all) ? [...all].includes(one) : [...all.keys()].includes(one));

/** `a || b` becomes a call with both sides as functions, and `a in b` one that knows lists, too. */
const lenient = ({ types: t }: any) => ({
  visitor: {
    BinaryExpression: {
      exit(path: any) {
        const { operator, left, right } = path.node;
        if (operator === 'in') path.replaceWith(t.callExpression(t.identifier('isIn'), [left, right]));
      },
    },
    LogicalExpression: {
      exit(path: any) {
        const { operator, left, right } = path.node;
        const sides = [left, right].map(side => t.arrowFunctionExpression([], side));
        path.replaceWith(
          t.callExpression(t.identifier('either'), [t.booleanLiteral(operator === '||'), t.arrayExpression(sides)]),
        );
      },
    },
  },
});

/** Answers whether these rules let somebody do something with a document. */
export function readRules(text: string) {
  const { code } = transformSync(asScript(text), { babelrc: false, configFile: false, plugins: [lenient] })!;
  const run = new Function('match', 'allow', 'either', 'isIn', 'request', 'resource', 'get', 'int', code!);

  return (way: Way, path: string, { auth, before, after = null, others = {} }: Asked) => {
    const steps = ['databases', 'any', 'documents', ...path.split('/')];
    let isAllowed = false;
    let depth = 0;
    let isHere = false;
    /** Enters a block if the path leads through it. */
    function* match(pattern: string) {
      const wanted = pattern.slice(1).split('/');
      const given = steps.slice(depth, depth + wanted.length);
      if (given.length < wanted.length || !wanted.every((one, at) => one[0] === '{' || one === given[at])) return;
      depth += wanted.length;
      isHere = depth === steps.length;
      yield given.filter((_, at) => wanted[at][0] === '{');
      depth -= wanted.length;
      isHere = false;
    }
    function allow(ways: string, condition: () => unknown) {
      const isAsked = isHere && ways.replace('read', 'get, list').split(', ').includes(way);
      if (!isAsked) return;
      try {
        isAllowed ||= condition() === true;
      } catch {}
    }
    const resource = before && wrap({ data: before });
    const request = wrap({ auth, time: NOW, resource: after && { data: after } });
    const get = (at: string) => wrap({ data: others[at] });
    run(match, allow, either, isIn, request, resource, get, Number);
    return isAllowed;
  };
}
