import { sleep } from '@/foundation/requests';
import { Item } from '@/models/catalog/Item';
import { ItemCategory } from '@/models/catalog/ItemCategory';
import type { Json } from '@/models/Model';
import type { ItemsAndCategories } from './catalog';

/** How long the screen may wait for its next turn. */
const TURN_MS = 16;

/** What the server calls each catalog, for as long as somebody holds it: those who know the newest get no other. */
const versions = new WeakMap<ItemsAndCategories, string>();
export const versionOf = (catalog: ItemsAndCategories) => versions.get(catalog);

async function* linesIn(answer: string | Blob): AsyncGenerator<string> {
  if (typeof answer === 'string') return yield* answer.split('\n');
  const reader = answer.stream().getReader();
  const decoder = new TextDecoder();
  let begun: string[] = [];
  for (let piece = await reader.read(); !piece.done; piece = await reader.read()) {
    const [end, ...lines] = decoder.decode(piece.value, { stream: true }).split('\n');
    begun.push(end);
    if (!lines.length) continue;
    yield begun.join('');
    begun = [lines.pop()!];
    yield* lines;
  }
  yield begun.join('');
}

/** One at a time where each stands on a line of its own: a browser reads 14 MB in one go for as long as it takes. */
async function* categoriesIn(answer: string | Blob): AsyncGenerator<Json> {
  let first: string | null = null;
  let isWhole = true;
  for await (const line of linesIn(answer)) {
    if (first === null) first = line;
    else {
      isWhole = false;
      // An empty catalog has an empty line.
      if (line && line !== ']}') yield JSON.parse(line.replace(/^,/, ''));
    }
  }
  if (isWhole) yield* JSON.parse(first ?? '').categories;
}

/** Reads a catalog of any size while the screen goes on answering: 20,000 items take a slow device a second. */
export async function readCatalog(answer: string | Blob, version?: string): Promise<ItemsAndCategories> {
  const catalog: ItemsAndCategories = { items: [], categories: [] };
  let began = performance.now();
  for await (const { items, ...fields } of categoriesIn(answer)) {
    const category = new ItemCategory().deserialize(fields);
    const { id, name, color } = category;
    const itemCategory = new ItemCategory().deserialize({ id, name, color });
    const own: Item[] = [];
    for (const item of items ?? []) {
      own.push(Object.assign(new Item().deserialize(item), { itemCategory }));
      if (performance.now() - began < TURN_MS) continue;
      await sleep(0);
      began = performance.now();
    }
    // As when it is read in one go, the category puts its items in order.
    category.items = own;
    category.deserialize();
    catalog.items = catalog.items.concat(category.items);
    category.items = [];
    catalog.categories.push(category);
  }
  if (version) versions.set(catalog, version);
  return catalog;
}
