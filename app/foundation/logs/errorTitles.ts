import { texts } from '../texts/Localization';
import { ServerError } from './ServerError';

/** Nothing came back, neither from the server nor from anything on the way to it. */
export const hasNoAnswer = (failure: unknown): boolean =>
  failure instanceof Error && failure.message.startsWith('AxiosError') && !('status' in failure && failure.status);

/** What programs tell each other: codes, records and their own mistakes. */
const isForPrograms = ({ name, message }: Error) => name !== 'Error' || /^(AxiosError|[{[]|\S*$)/.test(message);

/** After the words of a refusal may come a record. */
const wordsOf = ({ message }: ServerError) => message.split(/\s*[{[]/)[0];

/** What stands below “Something went wrong”. */
export const connectionErrorReason = (failure: unknown): string => {
  if (hasNoAnswer(failure)) return texts.connection_error_subtitle;
  return (failure instanceof ServerError && wordsOf(failure)) || texts.connection_error_later;
};

/** Why something did not work. The connection is to blame only when there was no answer. */
export const connectionErrorTitle = (failure: unknown): string => {
  if (hasNoAnswer(failure)) return texts.connection_generic_error;
  if (failure instanceof ServerError) return wordsOf(failure) || texts.connection_error_title;
  const reason = failure instanceof Error && !isForPrograms(failure) ? failure.message : '';
  return [texts.connection_error_title, reason].filter(Boolean).join('. ');
};
