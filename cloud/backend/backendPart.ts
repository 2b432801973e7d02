/*
 * Answers POST requests by looking up the operation named after the prefix, and serves listeners
 * over a socket. For documents the token first becomes an asker; the rules then judge what a read
 * has found, or each change of a commit. The live channel is given the same `askerOf` and `read`,
 * so a listener is held to the rules of a plain request. Whatever is not allowed is thrown as a
 * refusal, which `answer` passes on to its caller.
 */
import type { Query } from '@/platform/backend/contract';
import { decode, encode } from '@/platform/backend/values';
import { type Exchange, Refusal } from '../http';
import type { Identity } from '../identity/Identities';
import type { CloudPart } from '../server';
import type { Store } from '../store';
import { keepCrash } from './crashes';
import { asDocument, type Change } from './DocumentTable';
import type { Documents } from './documents';
import { hostedFunctions } from './functions';
import { type Interest, liveChannel } from './live';
import { collectionOf, fits } from './queries';
import { type Asker, refused, ruleFor } from './rules';

const PREFIX = '/backend/';

interface BackendOptions {
  identity: Identity;
  /** Whether this identity is an active member of the business. */
  isMember(uid: string, businessId: number): boolean;
  mayWriteTo(uid: string, others: readonly string[]): boolean;
}

/** The hosted backend on one machine: accounts, shared documents, callable functions and crash reports. */
export function backendPart(
  store: Store,
  documents: Documents,
  { identity, isMember, mayWriteTo }: BackendOptions,
): CloudPart {
  const functions = hostedFunctions(store);
  const reportCrash = keepCrash(store);

  type Token = string | null | undefined;
  const personOf = (token: Token) => (token ? identity.verifyIdToken(token) : null);

  /** Whoever asks for documents: a person, a device with a key of its own, or anybody. */
  function askerOf(token: Token): Asker {
    // A device key is tried first, because `verifyIdToken` throws on one. A device therefore has
    // no uid and is a member of no business.
    const deviceId = token ? identity.deviceOf(token) : null;
    const person = deviceId ? null : personOf(token);
    // Lasts as long as the asker: a query over many documents of one business asks for the
    // membership once.
    const known = new Map<unknown, boolean>();
    return {
      uid: person?.uid ?? null,
      deviceId,
      isMember(id) {
        // The id comes out of a document and may be anything; what is not a number counts as no
        // membership.
        if (!known.has(id)) known.set(id, !!person && typeof id === 'number' && isMember(person.uid, id));
        return known.get(id)!;
      },
      mayWriteTo: others => !!person && mayWriteTo(person.uid, others),
    };
  }

  function get(asker: Asker, path: string) {
    const rule = ruleFor(String(path));
    const found = documents.get(path);
    if (!rule.read(asker, found.document.data)) throw refused();
    return found;
  }

  /** Rules are no filter: a query that finds one unreadable document is refused whole. */
  function find(asker: Asker, query: Query) {
    const rule = ruleFor(String(query?.collection));
    const found = documents.find(query);
    // An empty result passes, as there is no document in it to refuse.
    if (!found.every(({ data }) => rule.read(asker, data))) throw refused();
    return found;
  }

  function read(asker: Asker, { path, query }: Interest) {
    return { answer: path ? get(asker, path).document : find(asker, query!) };
  }

  /** Of a whole collection only what has changed, since it may hold thousands. */
  function follow(asker: Asker, interest: Interest, changes: Change[]) {
    const { query } = interest;
    // A single document is simply read again. So is a query with `limit` or `after`, where one
    // change can move another document into or out of the result, which the changes alone do not
    // tell.
    if (!query || query.limit || query.after) return read(asker, interest);
    const rule = ruleFor(query.collection);
    const changed = changes.filter(({ after }) => fits(after, query.where));
    if (!changed.every(({ after }) => rule.read(asker, after))) throw refused();
    // Those that fitted before and no longer do. With a query for pending tasks, one that goes
    // from pending to canceled is gone, while one that was never pending is left out altogether.
    const gone = changes.filter(one => !changed.includes(one) && fits(one.before, query.where)).map(({ path }) => path);
    if (!changed.length && !gone.length) return null;
    return { changed: changed.map(({ path, after }) => asDocument(path, after)), gone };
  }

  // Needed anew for each commit, since it gathers that commit's changes.
  function mayWrite(asker: Asker) {
    const together: Change[] = [];
    return (change: Change) => {
      const { path, before, after } = change;
      // Twice up from 'chats/5/messages/9' is 'chats/5'. It is read only when a rule asks for it.
      const above = () => documents.get(collectionOf(collectionOf(path))).document.data;
      if (!ruleFor(path).write(asker, before, after, { path, above, together })) throw refused();
      // Added after the check, so a rule sees only the writes before its own. A chat that counts a
      // new message is accepted only if the message comes earlier in the commit.
      together.push(change);
    };
  }

  const signedIn = (token: Token) => {
    const person = personOf(token);
    if (!person) throw new Refusal(401, 'auth/no-current-user', 'Sign in first');
    return person.uid;
  };

  const operations: Record<string, (body: any, token: Token, address: string) => unknown> = {
    'auth/sign-in': ({ email, password, knownDevice }, _, address) =>
      identity.signInWithPassword(email, password, { address, knownDevice }),
    'auth/sign-up': async ({ email, password }) => {
      const uid = await identity.createAccount(email, password);
      return identity.signInWithCustomToken(identity.createCustomToken(uid));
    },
    'auth/custom-token': ({ token }) => identity.signInWithCustomToken(token),
    'auth/refresh': ({ refreshToken }) => identity.refresh(refreshToken),
    'auth/sign-out': ({ refreshToken }) => identity.signOut(refreshToken),
    'auth/methods': ({ email }) => ({ methods: identity.signInMethods(email) }),
    'auth/link': ({ email, password }, token) => identity.linkPassword(signedIn(token), email, password),
    'auth/email': ({ email, password }, token) => identity.updateEmail(signedIn(token), email, password),
    'documents/get': ({ path }, token) => get(askerOf(token), path),
    'documents/find': ({ query }, token) => ({ documents: find(askerOf(token), query) }),
    'documents/commit': ({ writes, read }, token) => documents.commit(writes, read, mayWrite(askerOf(token))),
    'functions/call': async ({ region, name, data }, token) => {
      const key = `${region}/${name}`;
      if (!Object.hasOwn(functions, key)) throw new Refusal(404, 'functions/not-found', 'There is no such function');
      return { result: await functions[key](data, personOf(token)) };
    },
    'crashes/report': (body, token) => reportCrash(body, personOf(token)),
  };

  const live = liveChannel({
    documents,
    askerOf,
    read,
    follow,
  });

  return {
    prefix: PREFIX,
    async answer(exchange: Exchange) {
      const name = exchange.path.slice(PREFIX.length);
      // `hasOwn` keeps inherited names such as `toString` from being taken for operations.
      if (exchange.method !== 'POST' || !Object.hasOwn(operations, name))
        throw new Refusal(404, 'request/unknown', 'There is nothing at this address');
      exchange.json(); // refuses what is no JSON object
      const result = await operations[name](
        decode(exchange.body.toString() || '{}'),
        exchange.headers.authorization?.match(/^Bearer (.+)$/)?.[1],
        exchange.address,
      );
      // An operation without a result, such as one that gives undefined, is answered with an empty
      // object, so the body is JSON in that case too.
      return {
        headers: { 'content-type': 'application/json; charset=utf-8' },
        body: Buffer.from(encode(result ?? {})),
      };
    },
    // `handleUpgrade` does not announce the client by itself; without the `emit` the connection
    // would open and nobody would serve it.
    upgrade: (request, socket, head) =>
      live.handleUpgrade(request, socket, head, client => live.emit('connection', client)),
    close() {
      // Cuts the sockets without waiting for the other side to say goodbye.
      for (const client of live.clients) client.terminate();
    },
  };
}
