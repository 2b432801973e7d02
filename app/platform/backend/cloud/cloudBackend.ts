/*
 * Joins sign-in, requests and the live channel into one backend at one address. Requests and the
 * channel take their token from the same `auth`, the requests afresh each time. Documents opened
 * by a key bypass it and use that key as their token.
 */
import type { HostedBackend } from '../contract';
import { CloudAuth, type Keeper } from './CloudAuth';
import { CloudDocuments } from './CloudDocuments';
import { LiveChannel } from './LiveChannel';
import { poster } from './request';

/** The hosted backend as the local cloud at this address offers it. */
export function cloudBackend(address: string, keeper: Keeper): HostedBackend {
  const post = poster(address);
  const auth = new CloudAuth(post, keeper);
  const token = async () => (auth.currentUser() ? auth.idToken() : null);
  const live = new LiveChannel(address, token);
  // The channel sends its token only when a socket opens, so another user needs a new socket.
  auth.onUserChange = () => live.restart();
  const ask = async (path: string, body: unknown) => post(path, body, await token());
  const documents = new CloudDocuments(ask, live);
  const byKey = new Map<string, CloudDocuments>();

  return {
    auth,
    documents,
    documentsWith: key => {
      // One instance for each key, so that its listeners share one socket.
      const own =
        byKey.get(key) ??
        new CloudDocuments((path, body) => post(path, body, key), new LiveChannel(address, async () => key));
      byKey.set(key, own);
      return own;
    },
    getDocument: async (collection, id) => (await documents.get(`${collection}/${id}`)).data,
    call: async (name, region, data) => (await ask('functions/call', { name, region, data })).result,
    push: null,
    recordError: error => {
      const { name, message, stack, code } = (error ?? {}) as Partial<Error & { code: unknown }>;
      const report = error instanceof Error ? { name, message, stack, code } : { message: String(error) };
      // Goes without a token, and a report that fails is dropped rather than raising another
      // error.
      post('crashes/report', report).catch(() => {});
    },
    initializeRemoteConfig: async () => {},
  };
}
