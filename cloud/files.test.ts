import type { Readable } from 'node:stream';
import { type Files, filesPart } from './files';
import type { Exchange } from './http';
import type { Caller } from './rest/call';
import { openTools } from './startCloud';
import { openStore } from './store';

const textOf = (files: Files, code: string, caller: Caller | null = null) =>
  Buffer.concat([...files.contentOf(files.find(code, caller))]).toString();

test('a private file opens to the team that has it, on a device where somebody of it is signed in', async () => {
  const { files, sessions, records } = openTools(openStore(':memory:'));
  const person = (firstName: string, businessId: number) => {
    const { id } = records.insert('users', 'system', { firstName });
    const member = { userId: id, businessId, role: 'administrator', status: 'active' };
    records.insert('business-users', `businesses/${businessId}`, member);
    return id;
  };
  const { code } = await files.keep('businesses/1', new Blob(['wages'], { type: 'text/csv' }), 'private');
  const [elena, eve] = [person('Elena', 1), person('Eve', 2)];
  const read = (token: string) => () => textOf(files, code, sessions.authenticate(token));
  const { token, refreshToken } = sessions.open(elena);
  expect(read(token)()).toBe('wages');
  expect(read(sessions.open(eve).token)).toThrow('no such record');
  expect(read(sessions.leave(refreshToken, 1).token)).toThrow('no such record');
});

test('a document that was made for somebody can be read for an hour, a picture for good', async () => {
  const { files } = openTools(openStore(':memory:'));
  const keep = (access: 'public' | 'private' | 'brief') =>
    files.keep('businesses/1', new Blob(['orders'], { type: 'text/csv' }), access);
  const [picture, secret, document] = [await keep('public'), await keep('private'), await keep('brief')];
  const isRead = (code: string) => {
    try {
      return textOf(files, code) === 'orders';
    } catch {
      return false;
    }
  };
  const read = () => [picture, secret, document].map(({ code }) => isRead(code));
  expect(read()).toEqual([true, false, true]);
  const now = Date.now();
  jest.useFakeTimers({ now: now + 2 * 60 * 60 * 1000 });
  expect(read()).toEqual([true, false, false]);
  jest.useRealTimers();
});

test('a report is saved under its own name, whatever letters that has', async () => {
  const { files } = openTools(openStore(':memory:'));
  const { code } = files.write('businesses/1', Buffer.from('606'), { name: "Enero (año 27)'.TXT", type: 'text/plain' });
  const part = filesPart(files, {
    authenticate: () => ({ user: { id: 0 }, memberships: [] }),
    readDrawing: () => null,
  });
  const { headers } = await part.answer({ method: 'GET', path: `/v1/resource/${code}`, headers: {} } as Exchange);
  expect(headers!['content-disposition']).toBe("attachment; filename*=UTF-8''Enero%20_a%C3%B1o%2027__.TXT");
});

test('a player gets any part of a film, and no more than that', async () => {
  const { files } = openTools(openStore(':memory:'));
  const film = Buffer.from(Uint32Array.from({ length: 700_000 }, (_, at) => at).buffer);
  const { code } = await files.keep('businesses/1', new Blob([film], { type: 'video/mp4' }));
  const part = filesPart(files, {
    authenticate: () => ({ user: { id: 0 }, memberships: [] }),
    readDrawing: () => null,
  });
  const ask = async (range?: string) => {
    const exchange = { method: 'GET', path: `/v1/resource/${code}`, headers: { range } } as Exchange;
    const { status, headers, body } = await part.answer(exchange);
    return { status, said: headers!['content-range'], body: Buffer.concat(await (body as Readable).toArray()) };
  };
  const { length } = film;
  const spans: [range: string | undefined, from: number, to: number][] = [
    [undefined, 0, length],
    ['bytes=0-', 0, length],
    ['bytes=1048570-1048579', 1048570, 1048580],
    ['bytes=-5', length - 5, length],
    ['bytes=2097152-99999999', 2097152, length],
  ];
  for (const [range, from, to] of spans) {
    const { status, said, body } = await ask(range);
    expect([status, said]).toEqual(range ? [206, `bytes ${from}-${to - 1}/${length}`] : [200, undefined]);
    expect(body.equals(film.subarray(from, to))).toBe(true);
  }
  await expect(ask(`bytes=${length}-`)).rejects.toThrow('shorter');
});
