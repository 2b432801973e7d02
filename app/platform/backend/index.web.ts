import { lasting } from '../secureStore/lasting';
import { cloudBackend } from './cloud/cloudBackend';
import type { HostedBackend } from './contract';

const KEY = 'tandrel.sign-in';

/** The local cloud also serves the page, so it is at the page's own address. */
export const backend: HostedBackend = cloudBackend(window.location.origin, {
  read: () => lasting.peek(KEY),
  recall: () => lasting.read(KEY),
  write: text => void (text ? lasting.write(KEY, text) : lasting.remove(KEY)),
});
