import { ServerError } from '@/foundation/logs/ServerError';
import type { Json } from '@/models/Model';

/** Writes that nobody has answered yet: they may have happened all the same. */
const unanswered = new Map<string, string>();
const newKey = () => `${Date.now().toString(36)}-${Math.random().toString(36).slice(2)}`;

/** What somebody asks for again, unchanged, after its answer was lost goes out under its first key and counts once. */
export async function asOneAttempt<T>(subject: string, body: Json, send: (body: Json) => Promise<T>): Promise<T> {
  const attempt = `${subject} ${JSON.stringify(body)}`;
  const idempotencyKey = unanswered.get(attempt) ?? newKey();
  unanswered.set(attempt, idempotencyKey);
  try {
    const answer = await send({ ...body, idempotencyKey });
    unanswered.delete(attempt);
    return answer;
  } catch (failure) {
    const isRefused = failure instanceof ServerError && Number(failure.status) < 500;
    if (isRefused) unanswered.delete(attempt);
    throw failure;
  }
}
