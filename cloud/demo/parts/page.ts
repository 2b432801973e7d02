import { CatalogTheme } from '@/models/presence/WebPresence';
import type { OwnerPath, Records } from '../../rest/records';
import type { Shop } from '../Shop';
import { adder } from './adder';

/** The public page, under the shop's public name. */
export function createPage(records: Records, owner: OwnerPath, { code, page: { buttons, ...page } }: Shop) {
  const { add } = adder(records, owner);
  const shown = { webName: code, catalogEnabled: true, catalogTheme: CatalogTheme.LIGHT };
  const webPresenceId = add('web-presences', { ...shown, ...page });
  for (const [label, url] of Object.entries(buttons)) add('web-presence-buttons', { label, url, webPresenceId });
}
