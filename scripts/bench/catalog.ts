/*
 * Times one large catalog on its way from a signed-in request to the client's own records, in
 * three runs against one café. Answering and reading are clocked separately, and a run that brings
 * fewer items than were added stops the bench.
 */
import { list } from '@/api/core/answers';
import { ConnectionUrl } from '@/api/urls/ConnectionUrl';
import { ItemCategory } from '@/models/catalog/ItemCategory';
import { openCafe } from '../openCafe';

const ITEMS = 20_000;
const RUNS = 3;

/**
 * Sorts the given array in place; three runs give the middle one, index 1.
 */
const median = (times: number[]) => times.sort((one, other) => one - other)[Math.floor(times.length / 2)];

/** A wholesaler's catalog, from the request to the records that the sale screen searches. */
export async function bench() {
  const cafe = await openCafe();
  cafe.addItems(ITEMS);
  const ask = await cafe.signIn(0);
  const path = ConnectionUrl.ITEM_BUSINESS_CATEGORIES_RETRIEVE.replace(/:\w+/, String(cafe.businessId));

  const answers: number[] = [];
  const reads: number[] = [];
  let size = 0;
  for (let run = 0; run < RUNS; run++) {
    const start = performance.now();
    const text = await ask('GET', path);
    const answered = performance.now();
    // JSON.parse is counted as reading.
    const categories = list(ItemCategory, 'categories')(JSON.parse(text));
    reads.push(performance.now() - answered);
    answers.push(answered - start);
    // Counts characters, which equal bytes for plain ASCII text.
    size = text.length / 1024;
    const count = categories.reduce((sum, category) => sum + category.getItemsCount(), 0);
    if (count < ITEMS) throw new Error(`Only ${count} items arrived`);
  }
  await cafe.close();
  return [
    { name: `Answer a catalog of ${ITEMS} items`, value: median(answers), unit: 'ms' },
    { name: `Read its records as the client does`, value: median(reads), unit: 'ms' },
    { name: 'What travels', value: size, unit: 'kB' },
  ];
}
