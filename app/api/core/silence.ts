import { findAnswer, forgetAnswer, keepAnswer } from './keptAnswers';

// A line may be there and swallow what is sent: each request would wait in vain, and hold one of the few connections that
// a browser opens. Whoever notices it spares all others the wait, also after the next start.

const NAME = 'silent line';

/** Nobody at a till waits longer for what the device was told before, and hardly at all once the line is silent. */
const PATIENCE_MS = 5_000;
const SILENT_MS = 1_000;
/** For what the device cannot do without. */
const LONGEST_MS = 8_000;

let isSilent: boolean | undefined;
let remembering: Promise<unknown> | null = null;

/** What was noticed before this start counts until something else is. */
export const rememberSilence = () =>
  (remembering ??= findAnswer(NAME).then(found => {
    isSilent ??= !!found;
  }));

export function noteSilence(silent: boolean) {
  if (silent === isSilent) return;
  isSilent = silent;
  if (silent) keepAnswer(Promise.resolve(NAME), true, undefined, () => isSilent === true);
  else forgetAnswer(NAME);
}

/** Whoever waits for less says nothing about the line. */
export const noteTimeout = (waited = 0) => waited >= PATIENCE_MS && noteSilence(true);

export const patience = () => (isSilent ? SILENT_MS : PATIENCE_MS);
/** For whoever names no time, or could do without the answer: the usual one while somebody answers. */
export const timeoutOf = (timeout: number | undefined, isSpare = false) =>
  isSilent ? (isSpare ? SILENT_MS : (timeout ?? LONGEST_MS)) : timeout;
