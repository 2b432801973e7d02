import { isRefused } from '@/foundation/attempts';
import { error } from '@/foundation/logs/errors';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { newUuid } from '@/foundation/uuid';
import type { Sql } from '@/platform/sqlite/contract';
import { url } from '../urls/session';
import type { ApiCore } from './ApiCore';
import { at } from './address';

// What must happen once, however often it has to be asked for: a payment, a refund, a new document. Each such act has a
// key, which is on the device's disk before the request leaves and stays there until it is known what came of it.

export interface Done<Answer, About> {
  answer: Answer;
  /** What was said of the act when it was sent. */
  about: About;
  /** It is an earlier try, whose answer was lost, that has counted: what was asked for now has not been sent. */
  isEarlier: boolean;
}

interface Lost<About> {
  about: About;
  /** The answer as it would have come. */
  body: unknown;
}

/** Somebody stands at the counter meanwhile: a network that swallows requests counts as none after this time. */
export const atCounter = { timeout: 8_000 };
/** She has waited for the act itself already. */
const BRIEFLY = { timeout: 3_000 };

const onDisk = <Result>(work: (sql: Sql) => Promise<Result>) => DatabaseManager.getInstance().withAppDatabase(work);

const keep = (...act: [name: string, key: string, about: string]) =>
  onDisk(sql => sql.run('INSERT OR REPLACE INTO OpenActs (name, key, about) VALUES (?, ?, ?);', act));

const find = (name: string) =>
  onDisk(sql => sql.all<{ key: string; about: string }>('SELECT key, about FROM OpenActs WHERE name = ?;', [name]));

const forget = (name: string) =>
  onDisk(sql => sql.run('DELETE FROM OpenActs WHERE name = ?;', [name])).catch(failure =>
    error('once/forget', failure),
  );

const turns = new Map<string, Promise<unknown>>();

/** One after the other: a second try would take the first for lost, while that is still under way. */
function inTurn<Result>(name: string, work: () => Promise<Result>): Promise<Result> {
  const turn = (turns.get(name) ?? Promise.resolve()).then(work, work);
  const last = turn.finally(() => turns.get(name) === last && turns.delete(name));
  turns.set(name, last);
  last.catch(() => {});
  return turn;
}

/** Either it has counted, or it never will: the server refuses it should it still arrive. */
async function settle<About>(
  client: ApiCore,
  name: string,
  keep?: (body: unknown, about: About) => Promise<void>,
  patience = atCounter,
): Promise<Lost<About> | null> {
  const [act] = await find(name);
  if (!act) return null;
  const address = at(url.REQUEST_WITHDRAW, { key: act.key });
  const body = await client.call(address, { method: 'DELETE', ...patience }, ({ answer }) => answer);
  const about = JSON.parse(act.about);
  if (body) await keep?.(body, about);
  await forget(name);
  return body ? { about, body } : null;
}

/**
 * Sends something that must happen once. Its name tells it from everything else that may be under way on this device
 * ("payment of order 12"), and `about` is what to know of it should its answer be lost. After a failure call it again,
 * with whatever is right by then.
 */
export const once = <Client extends ApiCore, Answer, About>(
  client: Client,
  name: string,
  about: About,
  send: (client: Client) => Promise<Answer>,
) => inTurn(name, () => attempt(client, name, about, send));

async function attempt<Client extends ApiCore, Answer, About>(
  client: Client,
  name: string,
  about: About,
  send: (client: Client) => Promise<Answer>,
): Promise<Done<Answer, About>> {
  const lost = await settle<About>(client, name);
  if (lost) return { answer: await send(answering(client, lost.body)), about: lost.about, isEarlier: true };
  const key = newUuid();
  await keep(name, key, JSON.stringify(about));
  try {
    const answer = await send(client.withKey(key));
    await forget(name);
    return { answer, about, isEarlier: false };
  } catch (failure) {
    if (isRefused(failure)) await forget(name);
    // The answer was lost, or the request: at a second question the server may tell.
    const counted = await settle<About>(client, name, undefined, BRIEFLY).catch(() => null);
    if (!counted) throw failure;
    return { answer: await send(answering(client, counted.body)), about, isEarlier: false };
  }
}

/**
 * Whether the act has counted whose answer was lost, with what was said of it; null when there is none. Ask before the
 * same thing is done in another way.
 */
export async function findLost<About>(client: ApiCore, name: string): Promise<About | null> {
  const lost = await inTurn(name, () => settle<About>(client, name));
  return lost?.about ?? null;
}

/** Whether it was sent and nobody here has heard what came of it. Asks nobody. */
export const isOpen = async (name: string) => (await find(name)).length > 0;

/**
 * For whoever goes on in another way from what has counted. `keep` gets the answer and writes down what it needs of it:
 * only then is the act forgotten. It is not called when there is no such act.
 */
export const takeOver = async <Client extends ApiCore, Answer, About>(
  client: Client,
  name: string,
  read: (client: Client) => Promise<Answer>,
  keep: (answer: Answer, about: About) => Promise<void>,
) => {
  await inTurn(name, () =>
    settle<About>(client, name, async (body, about) => keep(await read(answering(client, body)), about)),
  );
};

/** Reads what has been answered already, and sends nothing. */
const answering = <Client extends ApiCore>(client: Client, body: unknown): Client =>
  Object.create(client, {
    call: { value: async (_: unknown, __: unknown, read: (body: unknown) => unknown) => read(body) },
  });
