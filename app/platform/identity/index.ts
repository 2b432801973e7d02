import type { Identity } from './contract';

/** Nobody could check a provider's word without a Firebase project. A build that has one takes `kits` instead. */
export const identity: Identity = { google: null, apple: null, facebook: null };
