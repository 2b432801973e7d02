import { openTools } from './startCloud';
import { openStore } from './store';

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
