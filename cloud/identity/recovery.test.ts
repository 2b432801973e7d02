import { AssistanceApi } from '@/api/assistance';
import { ConnectionManager } from '@/api/ConnectionManager';
import { openTestCloud } from '../testing';

const client = ConnectionManager.getInstance(AssistanceApi);

test('a forgotten password is replaced through the link in the mail, once', async () => {
  const { backend, origin, close } = await openTestCloud();
  await client.recoverUserPassword('nobody@harbor.example');
  await client.recoverUserPassword('Marcus@harbor.example');
  const mail = await (await fetch(`${origin}/messages`)).text();
  const [, link] = /href="([^"]+\/password\/[^"]+)"/.exec(mail)!;
  expect(mail).not.toContain('nobody@');

  const choose = async (password: string) => {
    const answer = await fetch(link, { method: 'POST', body: new URLSearchParams({ password }) });
    return answer.text();
  };
  expect(await choose('short')).toContain('at least 8 characters');
  expect(await choose('a better one')).toContain('It is saved');
  expect(await choose('a third one')).toContain('was used');
  await backend.auth.signInWithPassword('marcus@harbor.example', 'a better one');
  await close();
});
