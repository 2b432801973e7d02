import { fillText, texts, textsOf } from '../texts/Localization';
import type { Texts } from '../texts/Texts';
import { ErrorReferences } from './ErrorReferences';
import { ServerError } from './ServerError';

/** What stands for the server when it is gone or too busy, and what it says itself when its disk is full. */
const AWAY: unknown[] = [502, 503, 504, 507];

const isUnanswered = ({ reference }: ServerError) => reference === ErrorReferences.GENERAL_NETWORK_ERROR;
const isRefusal = (failure: unknown): failure is ServerError =>
  failure instanceof ServerError && !isUnanswered(failure);

/** Nothing came back from whoever could carry out what was asked. */
export const hasNoAnswer = (failure: unknown): boolean => {
  if (!(failure instanceof Error)) return false;
  if (failure instanceof ServerError && isUnanswered(failure)) return true;
  const status = 'status' in failure && failure.status;
  return status ? AWAY.includes(status) : failure.message.startsWith('AxiosError');
};

/** What programs tell each other: codes, records and their own mistakes. */
const isForPrograms = ({ name, message }: Error) => name !== 'Error' || /^(AxiosError|[{[]|\S*$)/.test(message);

/** Why the server refuses, by reference. They come with the second door. */
let refusalIn: (reference: string) => string | undefined = () => undefined;
export const provideRefusals = (refusals: Texts) => {
  refusalIn = textsOf(refusals).getString;
};

/** After the words of a refusal may come a record. */
function wordsOf({ reference, message, details, isInWords }: ServerError) {
  if (isInWords) return message;
  const known = refusalIn(reference);
  return known ? fillText(known, details ?? {}) : message.split(/\s*[{[]/)[0];
}

const isOfDevice = (failure: unknown) => failure instanceof Error && failure.name === 'DatabaseError';

/** What stands below “Something went wrong”. */
export const connectionErrorReason = (failure: unknown): string => {
  if (isRefusal(failure)) return wordsOf(failure) || texts.connection_error_later;
  if (isOfDevice(failure)) return texts.connection_device_full;
  return hasNoAnswer(failure) ? texts.connection_error_subtitle : texts.connection_error_later;
};

/** Why something did not work. The connection is to blame only when there was no answer. */
export const connectionErrorTitle = (failure: unknown): string => {
  if (isRefusal(failure)) return wordsOf(failure) || texts.connection_error_title;
  if (isOfDevice(failure)) return texts.connection_device_full;
  if (hasNoAnswer(failure)) return texts.connection_generic_error;
  const reason = failure instanceof Error && !isForPrograms(failure) ? failure.message : '';
  return [texts.connection_error_title, reason].filter(Boolean).join('. ');
};
