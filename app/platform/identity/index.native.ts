import type { Identity } from './contract';

/** The providers' kits for devices come with the identity service that takes their word; the local cloud takes none. */
export const identity: Identity = { google: null, apple: null, facebook: null };
