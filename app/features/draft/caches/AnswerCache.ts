/** Keeps answers of the server by key. Whoever asks for a key while it is being fetched shares the one request. */
export class AnswerCache<Answer> {
  readonly #answers = new Map<string, Answer>();
  readonly #requests = new Map<string, Promise<Answer>>();
  readonly #renewals = new Map<string, Promise<Answer | null>>();

  peek(key: string): Answer | null {
    return this.#answers.get(key) ?? null;
  }

  /** A failure reaches all who wait and leaves nothing behind, so the next one asks again. */
  fetch(key: string, ask: () => Promise<Answer>): Promise<Answer> {
    const shared = this.#requests.get(key);
    if (shared) return shared;
    const isCurrent = () => this.#requests.get(key) === request;
    const request: Promise<Answer> = ask()
      .then(answer => {
        if (isCurrent()) this.#answers.set(key, answer);
        return answer;
      })
      .finally(() => {
        if (isCurrent()) this.#requests.delete(key);
      });
    this.#requests.set(key, request);
    return request;
  }

  /** Fetches a kept answer again while everybody goes on with the old one, which also outlives a failure: then null. */
  renew(key: string, ask: () => Promise<Answer>): Promise<Answer | null> {
    const shared = this.#requests.get(key)?.catch(() => null) ?? this.#renewals.get(key);
    if (shared) return shared;
    const isCurrent = () => this.#renewals.get(key) === renewal;
    const renewal: Promise<Answer | null> = ask()
      .then(
        answer => {
          if (isCurrent()) this.#answers.set(key, answer);
          return answer;
        },
        () => null,
      )
      .finally(() => {
        if (isCurrent()) this.#renewals.delete(key);
      });
    this.#renewals.set(key, renewal);
    return renewal;
  }

  /** Answers still under way for these keys are not kept when they come. */
  forget(isMeant: (key: string) => boolean = () => true) {
    for (const entries of [this.#answers, this.#requests, this.#renewals])
      for (const key of [...entries.keys()]) if (isMeant(key)) entries.delete(key);
  }
}

type Id = number | string | null | undefined;

/** Begins the keys of whatever belongs to one account. */
export const ownerKey = (userId: Id, businessId: Id) => `${userId ?? ''}_${businessId ?? ''}_`;

/** Finds the keys of one account; whoever is left out may be anybody. */
export const isOfOwner = (userId: Id, businessId: Id) => (key: string) => {
  const [user, business] = key.split('_');
  return (userId == null || user === String(userId)) && (businessId == null || business === String(businessId));
};
