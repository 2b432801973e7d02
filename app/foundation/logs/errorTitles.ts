import { texts } from '../texts/Localization';

/** What to say when something did not work: the reason too, unless it is the network's own words, which help nobody. */
export const connectionErrorTitle = (failure: unknown): string => {
  const message = failure instanceof Error ? failure.message : String(failure ?? '');
  const isNetwork = message.startsWith('AxiosError');
  return isNetwork ? texts.connection_generic_error : `${texts.connection_generic_error} ${message}`.trim();
};
