/*
 * Tries the public shop page and the routes that change it against one test store. Changes go in
 * through rest.ask, rest.send or the records directly, and look then reads the page as a visitor
 * would get it, by calling the part's answer without a server. The tests share the shop and run in
 * order: the catalog that the first one switches off stays off, and the renaming comes late
 * because harbor-cafe then stops being the shop's current name.
 */
import { gunzipSync } from 'node:zlib';
import type { Exchange } from '../http';
import type { Row } from '../rest/records';
import { openTestRest } from '../rest/testing';
import { shopPagePart } from './presence/shopPagePart';

let rest: Awaited<ReturnType<typeof openTestRest>>;
let elena: Row;
let look: (path: string) => Promise<{ status?: number; text: string; location?: string }>;
beforeAll(async () => {
  rest = await openTestRest();
  elena = rest.member('Elena');
  const part = shopPagePart(rest.records);
  look = async path => {
    const url = new URL(`http://cloud${path}`);
    const exchange = { method: 'GET', path: url.pathname, query: url.searchParams, headers: {} };
    const { status, headers = {}, body } = await part.answer(exchange as unknown as Exchange);
    // A found page comes gzipped, a missing one as plain HTML and a redirect without a body, so
    // the header decides whether to unzip, and no body reads as empty text.
    const text = headers['content-encoding'] ? gunzipSync(body as Buffer) : (body ?? '');
    return { status, text: String(text), location: headers.location };
  };
});
afterAll(() => rest.store.close());

const at = () => `v1/${rest.owner}/web-presences`;
const page = () => look('/shops/harbor-cafe').then(({ text }) => text);

test('the page shows what is set now, and nothing that is switched off or kept from customers', async () => {
  const { ask, records, owner } = rest;
  const [latte] = records.list('items', owner, { name: 'Latte' });
  expect(await page()).toContain('$5.00');
  records.update(latte, { price: 5.55 });
  expect(await page()).toContain('$5.55');
  // The item itself stays in the store; catalogOf leaves it out because allowedOnline is exactly
  // false.
  records.update(latte, { allowedOnline: false });
  expect(await page()).not.toContain('$5.55');
  const { id } = await ask(elena, 'GET', at());
  await ask(elena, 'PUT', `${at()}/${id}`, { catalogEnabled: false, facebook: '' });
  const text = await page();
  expect(text).toContain('Book a table');
  // Buttons do not depend on catalogEnabled, so the table button stays while the items go.
  expect(text).not.toMatch(/Espresso|facebook[.]com/);
});

test('a picture shows wherever the page is reached, also one that a device has saved by its full address', async () => {
  const before = await page();
  const { resourceUrl } = rest.cafe;
  // This update also changes the version of the businesses, so the page is written anew and not
  // taken from the kept ones.
  rest.records.update(rest.cafe, { resourceUrl: `http://localhost:8080${resourceUrl}` });
  expect(before).toContain(`<img src="${resourceUrl}"`);
  expect(await page()).toBe(before);
});

test('what two devices change is both kept', async () => {
  const { id } = await rest.ask(elena, 'GET', at());
  await rest.ask(elena, 'PUT', `${at()}/${id}`, { catalogTheme: 'dark' });
  await rest.ask(elena, 'PUT', `${at()}/${id}`, { tiktok: '@harbor' });
  expect(await rest.ask(elena, 'GET', at())).toMatchObject({ catalogTheme: 'dark', tiktok: '@harbor' });
});

test('nothing that people write becomes a part of the page itself', async () => {
  const { ask, send } = rest;
  const { id } = await ask(elena, 'GET', at());
  const buttons = `v1/${rest.owner}/web-presence-buttons?webPresenceId=${id}`;
  const label = '<script>alert(1)</script>';
  expect((await send(elena, 'POST', buttons, { label, url: 'javascript:alert(1)' })).status).toBe(400);
  await ask(elena, 'POST', buttons, { label, url: 'x.example/"onclick="alert(1)' });
  // Looks for a raw tag and a raw quote before onclick, the two ways in which the label or the
  // address could break out of its place in the HTML.
  expect(await page()).not.toMatch(/<script|"onclick/);
});

test('a printed code leads to the page under its new name, until another shop takes the old one', async () => {
  const { ask, send, records } = rest;
  await ask(elena, 'PUT', `${at()}/name`, { webName: 'Café del Puerto' });
  // The old name is found among the former ones, and the row it leads to carries cafe-del-puerto,
  // hence the redirect.
  expect(await look('/shops/harbor-cafe')).toMatchObject({ status: 302, location: '/shops/cafe-del-puerto' });

  const eve = records.insert('users', 'system', { firstName: 'Eve', code: 'eve' });
  const own = 'v1/users/me/web-presences';
  expect(await send(eve, 'GET', own)).toMatchObject({ status: 404 });
  // Without the accent and the capitals this still becomes cafe-del-puerto, which the first shop
  // holds now.
  expect(await send(eve, 'POST', `${own}/name`, { webName: 'cafe del puerto' })).toMatchObject({ status: 409 });
  // Former names do not count as taken, so harbor-cafe is free, and from here on a current name
  // wins over the old printed code.
  await ask(eve, 'POST', `${own}/name`, { webName: 'Harbor Cafe' });
  expect(await page()).toContain('<h1>Eve</h1>');
});

test('only managers change it', async () => {
  const aisha = rest.member('Aisha');
  const { id } = await rest.ask(aisha, 'GET', at());
  // Staff may read the page, which is how Aisha gets the id, but both ways of changing it ask for
  // a manager.
  expect((await rest.send(aisha, 'PUT', `${at()}/${id}`, { catalogEnabled: true })).status).toBe(403);
  expect((await rest.send(aisha, 'PUT', `${at()}/name`, { webName: 'mine' })).status).toBe(403);
});
