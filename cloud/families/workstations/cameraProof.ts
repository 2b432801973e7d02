/*
 * Answers a camera's Digest challenge on behalf of a till, so that the till gets a header to send
 * and not the password. proveForTill loads the camera, has the password opened by the cameras
 * resource and passes the login to proveLogin, which hashes it with the values from the challenge.
 */
import { createHash, randomUUID } from 'node:crypto';
import { type Camera, picturePath } from '@/models/workstations/Camera';
import { Refusal } from '../../http';
import { ownRecord } from '../../rest/call';
import type { Answer } from '../../rest/who';
import { cameras } from './cameras';

const hash = (...parts: unknown[]) =>
  createHash('md5')
    .update(parts.map(part => part ?? '').join(':'))
    .digest('hex');

/** Proves that the password is known, without telling it, to whoever is asked for the picture of this channel. */
export function proveLogin(login: Pick<Camera, 'username' | 'password' | 'channel'>, challenge: string) {
  if (!/^digest\s/i.test(challenge))
    throw new Refusal(400, 'camera/unsafe', 'The camera asks for the password in a way that others could read');
  // Values may be quoted or bare, so realm="camera" and qop=auth are both read.
  const { realm, nonce, opaque, qop } = Object.fromEntries(
    [...challenge.matchAll(/(\w+)=(?:"([^"]*)"|([^\s,]*))/g)].map(([, name, quoted, plain]) => [name, quoted ?? plain]),
  );
  const uri = picturePath(login);
  const [own, call] = [hash(login.username, realm, login.password), hash('GET', uri)];
  const cnonce = randomUUID();
  const isGuarded = /\bauth\b/.test(qop ?? '');
  // The count and cnonce hashed here must equal those in the header, or the camera arrives at a
  // different response.
  const response = isGuarded ? hash(own, nonce, '00000001', cnonce, 'auth', call) : hash(own, nonce, call);
  const fields = { username: login.username ?? '', realm, nonce, uri, response, ...(opaque ? { opaque } : {}) };
  const quoted = Object.entries(fields).map(([name, value]) => `${name}="${value}"`);
  return `Digest ${[...quoted, ...(isGuarded ? [`qop=auth, nc=00000001, cnonce="${cnonce}"`] : [])].join(', ')}`;
}

/** Tills take pictures with a camera whose password they need not know. */
export const proveForTill: Answer = call => {
  const { cameraId } = call.params;
  // The record holds the password locked; compose opens it.
  const { username, password } = cameras.compose!(call)(ownRecord(call, 'cameras', cameraId));
  const login = { username, password, channel: Number(call.body.channel) };
  return { authorization: proveLogin(login, String(call.body.challenge)) };
};
