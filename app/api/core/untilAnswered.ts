import { runWithIncreasingRetry } from '@/foundation/attempts';
import { newUuid } from '@/foundation/uuid';
import type { ApiCore } from './ApiCore';

/**
 * Sends a write again when its answer was lost. The server carries it out once, so nobody reads of a failure where there
 * was none.
 */
export function untilAnswered<Client extends ApiCore, Answer>(
  tag: string,
  client: Client,
  send: (client: Client) => Promise<Answer>,
): Promise<Answer> {
  const keyed = client.withKey(newUuid());
  return runWithIncreasingRetry(tag, () => send(keyed));
}
