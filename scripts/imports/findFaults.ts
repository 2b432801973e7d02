/*
 * Checks a map of files and their imports against the layers of the program and returns a message
 * for each breach. Imports are first resolved to links between known files, without those for
 * types only. The links then serve the checks for direction and privacy, for circles of files and
 * of features, and for paths from code for Node to code for a device. Circles of files are
 * computed before the single links are judged, because that judgement compares circle numbers.
 */
import { posix } from 'node:path';
import type { Import } from './readModule';

export type Modules = Map<string, Import[]>;

/**
 * Lowest storey first; a file may import from its own or a lower one. The first match counts, so
 * `app/` at the end takes only what no earlier prefix claims: `app/api/a.ts` has index 2, a file
 * directly in `app/` has 5.
 */
const STOREYS = [
  ['app/platform/', 'app/assets/'],
  ['app/foundation/', 'app/models/'],
  ['app/api/'],
  ['app/shell/', 'app/ui/'],
  ['app/features/'],
  ['app/'],
];
const ENDINGS = ['', '/index'].flatMap(at =>
  ['', '.web', '.native'].flatMap(on => [`${at}${on}.ts`, `${at}${on}.tsx`]),
);
const DEVICE_PACKAGE = /^(react-native|expo|@expo|@react-native|@react-navigation)\b/;
/** What runs under Node, or must be able to. */
const PLATFORM_FREE = /^(app\/models|cloud|scripts|tests)\//;

const storeyOf = (file: string) => STOREYS.findIndex(folders => folders.some(folder => file.startsWith(folder)));

/** The rooms that a file lies in, without being their door: folders that hold a file of their own name. */
function roomsAround(modules: Modules, file: string) {
  const folders = posix.dirname(file).split('/');
  return folders
    .map((name, at) => ({ folder: folders.slice(0, at + 1).join('/'), name }))
    .filter(({ folder, name }) => {
      const doors = ['.ts', '.tsx'].map(ending => `${folder}/${name}${ending}`);
      // The door itself stays open to others: with `Detail/Detail.tsx` present, `Detail/b.ts` lies
      // in the room and `Detail/Detail.tsx` does not.
      return !doors.includes(file) && doors.some(door => modules.has(door));
    });
}

const VARIANT = /\.(web|native)(\.tsx?)$/;
/** Node takes the general file, where one stands beside those of the platforms. */
const isSkipped = (modules: Modules, file: string) => VARIANT.test(file) && modules.has(file.replace(VARIANT, '$2'));

/** The files an import may mean: one, or one for each platform. */
export function resolve(modules: Modules, importer: string, from: string) {
  const alias = /^@(cloud)?\/(.*)/.exec(from);
  if (!alias && !from.startsWith('.')) return [];
  const path = alias ? `${alias[1] ?? 'app'}/${alias[2]}` : posix.join(posix.dirname(importer), from);
  return ENDINGS.map(ending => path + ending).filter(file => modules.has(file));
}

/** Groups of files that reach each other through their imports. */
function findCircles(graph: Map<string, string[]>) {
  const order = new Map<string, number>();
  const lowest = new Map<string, number>();
  const open: string[] = [];
  const circleOf = new Map<string, number>();

  function enter(file: string) {
    order.set(file, order.size);
    lowest.set(file, order.get(file)!);
    open.push(file);
    for (const next of graph.get(file) ?? []) {
      if (!order.has(next)) enter(next);
      // A file that already has its circle is finished and cannot belong to this one, so its
      // number must not lower ours.
      if (!circleOf.has(next)) lowest.set(file, Math.min(lowest.get(file)!, lowest.get(next)!));
    }
    // A file that reaches nothing opened before it completes a circle, made of itself and what
    // still lies above it in `open`. A file alone gets a number of its own, so equal numbers mean
    // the same circle.
    if (lowest.get(file) !== order.get(file)) return;
    for (const member of open.splice(open.indexOf(file))) circleOf.set(member, order.get(file)!);
  }
  for (const file of graph.keys()) if (!order.has(file)) enter(file);
  return circleOf;
}

const featureOf = (file: string) => /^app\/features\/([^/]+)\//.exec(file)?.[1];

/** The shortest way on which a feature needs itself, told with an import line for each step. */
function findFeatureCircle(links: readonly { file: string; target: string }[]): string | null {
  const steps = new Map<string, Map<string, string[]>>();
  for (const { file, target } of links) {
    const [from, to] = [featureOf(file), featureOf(target)];
    if (!from || !to || from === to) continue;
    if (!steps.has(from)) steps.set(from, new Map());
    steps.get(from)!.set(to, [...(steps.get(from)!.get(to) ?? []), `${file} needs ${target}`]);
  }
  const circles = [...steps.keys()].flatMap(start => {
    const ways = new Map([[start, [start]]]);
    // The map grows while it is walked, and a `Map` also visits keys added on the way. That makes
    // this a breadth-first search, and the first way back to `start` is a shortest one.
    for (const [feature, way] of ways)
      for (const next of steps.get(feature)?.keys() ?? []) {
        if (next === start) return [[...way, start]];
        if (!ways.has(next)) ways.set(next, [...way, next]);
      }
    return [];
  });
  const shortest = circles.sort((a, b) => a.length - b.length)[0];
  if (!shortest) return null;
  const lines = shortest.slice(1).map((feature, at) => {
    const [first, ...others] = steps.get(shortest[at])!.get(feature)!;
    return `  ${first}${others.length ? ` (and ${others.length} more like it)` : ''}`;
  });
  return [
    `The features ${shortest.join(' → ')} need each other. Turn one of these lines round: rules go down to models/, words`,
    'to foundation/captions/, a row to the lower feature, a page that shows everything up to overviews/.',
    ...lines,
  ].join('\n');
}

/** Import lines that point upwards, into another's room, to a device from Node, or in a circle of files or features. */
export function findFaults(modules: Modules): string[] {
  const links = [...modules].flatMap(([file, imports]) =>
    imports
      .filter(one => !one.type)
      .flatMap(one => resolve(modules, file, one.from).map(target => ({ ...one, file, target }))),
  );
  const graph = new Map([...modules.keys()].map(file => [file, [] as string[]]));
  // Lazy imports are left out of the graph for loading, but they stay in `links` and count for
  // features and devices.
  for (const { file, target, lazy } of links) if (!lazy) graph.get(file)!.push(target);
  const circleOf = findCircles(graph);

  const faults = links.flatMap(({ file, target, needed }) => {
    const inApp = file.startsWith('app/');
    const found: string[] = [];
    if (inApp && !target.startsWith('app/'))
      found.push(`${file} is part of the application and may not need ${target}`);
    else if (inApp && storeyOf(file) < storeyOf(target)) found.push(`${file} may not look up to ${target}`);
    const closed = roomsAround(modules, target).find(({ folder }) => !file.startsWith(`${folder}/`));
    if (closed) found.push(`${file} may not use ${target}, which is private to ${closed.name}`);
    if (needed && circleOf.get(file) === circleOf.get(target))
      found.push(`${file} needs ${target} while loading, which needs it in turn`);
    return found;
  });
  const circle = findFeatureCircle(links);
  if (circle) faults.push(circle);

  // From the files that only a device can load, back to those that must do without one.
  const reasons = new Map<string, string>();
  for (const [file, imports] of modules) {
    const hardware = imports.find(one => !one.type && DEVICE_PACKAGE.test(one.from));
    if (hardware || VARIANT.test(file)) reasons.set(file, hardware?.from ?? 'it is made for one platform');
  }
  // This map grows during the walk too: a user of a file already reached gets that file as its
  // reason, so following the reasons leads back to the device.
  for (const file of reasons.keys())
    if (!isSkipped(modules, file))
      for (const { target, file: user } of links) if (target === file && !reasons.has(user)) reasons.set(user, file);
  // Reports only where the path leaves the code for Node: if `cloud/b.ts` needs `cloud/a.ts`, and
  // that needs a file in `app/foundation/` that leads to a device, the fault is told for
  // `cloud/a.ts` alone.
  for (const [file, reason] of reasons)
    if (PLATFORM_FREE.test(file) && !PLATFORM_FREE.test(reason)) {
      const path = [file, reason];
      while (reasons.has(path.at(-1)!)) path.push(reasons.get(path.at(-1)!)!);
      faults.push(`${file} must run without a device, but leads to ${path.slice(1).join(' → ')}`);
    }
  return [...new Set(faults)];
}
