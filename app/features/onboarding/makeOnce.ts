import type { ApiCore } from '@/api/core/ApiCore';
import { once } from '@/api/core/once';

interface Made {
  id: number | null;
}

/**
 * Makes one record however often somebody presses. Where the answer to an earlier press was lost, that record takes what
 * is typed by now; one that has been seen since is left alone, and another is made.
 */
export async function makeOnce<Client extends ApiCore, Record extends Made>(
  client: Client,
  name: string,
  isSeen: (made: Record) => boolean,
  send: (client: Client, id: number | null) => Promise<Record>,
): Promise<Record> {
  const make = () => once(client, name, null, keyed => send(keyed, null));
  const { answer, isEarlier } = await make();
  if (!isEarlier) return answer;
  return isSeen(answer) ? (await make()).answer : send(client, answer.id);
}
