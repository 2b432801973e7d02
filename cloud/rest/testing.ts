/*
 * Sets up a store, the tools over it and the REST part, and hands tests two ways to call it. A
 * call is turned into the exchange that the REST part expects, so no server or port is involved.
 * The failures that the REST part throws come back from send as a status and a text, while ask
 * throws on them and parses what succeeded.
 */
import { openShops } from '../demo/openShops';
import { shops } from '../demo/shops';
import { families } from '../families';
import type { Exchange } from '../http';
import { openTools } from '../startCloud';
import { openStore } from '../store';
import type { Family } from './family';
import type { OwnerPath, Row } from './records';
import { restPart } from './restPart';

/** The REST API over a new café, or the one in this folder, called without a network. Further families may join it. */
export async function openTestRest(more: Record<string, Family> = {}, directory = ':memory:') {
  const store = openStore(directory);
  const tools = openTools(store);
  const { records } = tools;
  const rest = restPart(tools, { ...families, ...more });
  // A folder that already holds a business is left as it is, so a second opening finds the records
  // of the first.
  if (!records.list('businesses', 'system').length)
    await openShops(tools, shops.slice(0, 1), [], { password: 'a demo password' });
  const [cafe] = records.list('businesses', 'system');
  const owner: OwnerPath = `businesses/${cafe.id}`;

  /** The answer to whoever calls, or to nobody in particular; the text of a refusal comes with its status. */
  async function send(user: Row | null, method: string, address: string, body: object = {}, headers: object = {}) {
    const url = new URL(`http://cloud/${address}`);
    const authorization = user ? `Bearer ${tools.sessions.open(user.id).token}` : undefined;
    // Response encodes the form and names the boundary in its content type, which the body cannot
    // be parsed without.
    const form = body instanceof FormData ? new Response(body) : null;
    const exchange = {
      method,
      path: url.pathname,
      query: url.searchParams,
      headers: { ...headers, authorization, 'content-type': form?.headers.get('content-type') },
      body: form && Buffer.from(await form.arrayBuffer()),
      // Written and parsed again as on a network: undefined fields vanish and dates become texts.
      json: () => JSON.parse(JSON.stringify(body)),
    };
    try {
      const answer = await rest.answer(exchange as unknown as Exchange);
      return { status: 200, text: String(answer.body) };
    } catch (failure) {
      // An error without a status counts as 400, so an unexpected exception also arrives here,
      // with its message as the text.
      const { status = 400, message } = failure as { status?: number; message: string };
      return { status, text: message };
    }
  }

  /** As `send`, for calls that succeed. */
  async function ask(...call: Parameters<typeof send>) {
    const { status, text } = await send(...call);
    if (status !== 200) throw new Error(`${call[1]} ${call[2]}: ${status} ${text}`);
    return JSON.parse(text);
  }

  return {
    store,
    records,
    tools,
    documents: tools.documents,
    cafe,
    owner,
    send,
    ask,
    member: (firstName: string): Row => records.list('users', 'system', { firstName })[0],
    itemOf: (name: string, quantity = 1) => ({ itemId: records.list('items', owner, { name })[0].id, quantity }),
  };
}
