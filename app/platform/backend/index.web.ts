import { cloudBackend } from './cloud/cloudBackend';
import type { HostedBackend } from './contract';

const KEY = 'tandrel.sign-in';

/** The local cloud also serves the page, so it is at the page's own address. */
export const backend: HostedBackend = cloudBackend(window.location.origin, {
  read: () => localStorage.getItem(KEY),
  write: text => (text ? localStorage.setItem(KEY, text) : localStorage.removeItem(KEY)),
});
