/**
 * Requests that are sent before their turn, since it is known what will be asked next. Each answer waits for whoever
 * makes the same request, and is used once.
 */
const sent = new Map<string, Promise<unknown>>();

export function sendAhead(key: string, request: () => Promise<unknown>) {
  const answer = request();
  answer.catch(() => {}); // whoever takes the answer hears of it
  sent.set(key, answer);
}

export function answerTo<T>(key: string, request: () => Promise<T>): Promise<T> {
  const answer = sent.get(key) as Promise<T> | undefined;
  sent.delete(key);
  return answer ?? request();
}

/** What nobody has asked for would be out of date later. */
export const forgetAnswers = () => sent.clear();
