/*
 * Walks one password recovery from the request to the sign-in against a test cloud: asks for a
 * mail, takes the link out of the message list and posts three passwords to it. The order of the
 * three matters, since they share one link: the refused short password must leave it usable, and
 * the accepted one must use it up.
 */
import { once } from 'node:events';
import { request } from 'node:http';
import { AssistanceApi } from '@/api/assistance';
import { ConnectionManager } from '@/api/ConnectionManager';
import { url } from '@/api/urls/assistance';
import { openTestCloud } from '../testing';

const client = ConnectionManager.getInstance(AssistanceApi);

test('a forgotten password is replaced through the link in the mail, once', async () => {
  const { backend, origin, close } = await openTestCloud();
  await client.recoverUserPassword('nobody@harbor.example');
  // Whoever asks for somebody else chooses no port for her to go to.
  const headers = { host: 'localhost:9999', 'content-type': 'application/json' };
  const address = `${origin}/${url.USER_PASSWORD_RECOVERY}`;
  const asked = request(address, { method: 'POST', headers, agent: false });
  asked.end('{"email":"Marcus@harbor.example"}');
  const [answer] = await once(asked, 'response');
  // The body is of no interest, but a response that nobody reads would keep its socket busy.
  answer.resume();
  const mail = await (await fetch(`${origin}/messages`)).text();
  const [, link] = /href="([^"]+\/password\/[^"]+)"/.exec(mail)!;
  expect(new URL(link).port).toBe(new URL(origin).port);
  expect(mail).not.toContain('nobody@');

  const choose = async (password: string, language = 'en') => {
    const headers = { 'accept-language': language };
    const answer = await fetch(link, { method: 'POST', headers, body: new URLSearchParams({ password }) });
    return answer.text();
  };
  expect(await choose('short', 'es-ES')).toContain('<p role="alert">Al menos 8 caracteres');
  expect(await choose('a better one')).toContain('It is saved');
  expect(await choose('a third one')).toContain('was used');
  // Signing in with the second password shows that the third one, sent through the used link, has
  // changed nothing.
  await backend.auth.signInWithPassword('marcus@harbor.example', 'a better one');
  await close();
});
