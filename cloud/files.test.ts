import { openTools } from './startCloud';
import { openStore } from './store';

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
  const read = (token: string) => () => String(files.read(code, sessions.authenticate(token)).body);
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
      return files.read(code, null).body.toString() === 'orders';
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
