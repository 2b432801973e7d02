import type { Identity } from './contract';

/** No kit of a provider is built in: installed applications know people by e-mail, code and PIN. */
export const identity: Identity = { google: null, apple: null, facebook: null };
