import { list } from '@/api/core/answers';
import { ConnectionUrl, type UrlKey } from '@/api/urls/ConnectionUrl';
import { ItemCategory } from '@/models/catalog/ItemCategory';
import { startCloud } from '../../cloud/startCloud';

const ITEMS = 20_000;
const RUNS = 3;
const PASSWORD = 'measured in thousands';

const median = (times: number[]) => times.sort((one, other) => one - other)[Math.floor(times.length / 2)];

/** A wholesaler's catalog, from the request to the records that the sale screen searches. */
export async function bench() {
  const cloud = await startCloud({ host: '127.0.0.1', port: 0, dataDirectory: ':memory:', demoPassword: PASSWORD });
  cloud.addItems(ITEMS);
  const ask = async (path: string, token?: string, body?: object) => {
    const response = await fetch(`http://localhost:${cloud.port}/${path}`, {
      method: body ? 'POST' : 'GET',
      headers: { 'content-type': 'application/json', authorization: `Bearer ${token}` },
      body: body && JSON.stringify(body),
    });
    if (!response.ok) throw new Error(`${path} answered ${response.status}`);
    return response.text();
  };
  const [{ email }] = cloud.signIns;
  const { idToken } = JSON.parse(await ask('backend/auth/sign-in', '', { email, password: PASSWORD }));
  const { token } = JSON.parse(await ask(ConnectionUrl.AUTHORIZE, '', { token: idToken }));
  const at = (key: UrlKey, id: number) => ConnectionUrl[key].replace(/:\w+/, String(id));
  const me = JSON.parse(await ask(ConnectionUrl.USER_SUMMARY.replace(':userId', 'me'), token));
  const path = at('ITEM_BUSINESS_CATEGORIES_RETRIEVE', me.businesses[0].id);

  const answers: number[] = [];
  const reads: number[] = [];
  let size = 0;
  for (let run = 0; run < RUNS; run++) {
    const start = performance.now();
    const text = await ask(path, token);
    const answered = performance.now();
    const categories = list(ItemCategory, 'categories')(JSON.parse(text));
    reads.push(performance.now() - answered);
    answers.push(answered - start);
    size = text.length / 1024;
    const count = categories.reduce((sum, category) => sum + category.getItemsCount(), 0);
    if (count < ITEMS) throw new Error(`Only ${count} items arrived`);
  }
  await cloud.close();
  return [
    { name: `Answer a catalog of ${ITEMS} items`, value: median(answers), unit: 'ms' },
    { name: `Read its records as the client does`, value: median(reads), unit: 'ms' },
    { name: 'What travels', value: size, unit: 'kB' },
  ];
}
