import type { Identity } from './contract';

export const identity: Identity = { google: null, apple: null, facebook: null };
