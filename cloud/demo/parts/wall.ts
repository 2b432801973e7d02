import type { Tools } from '../../rest/call';
import { type OwnerPath, ownerFields } from '../../rest/records';
import type { Shop } from '../Shop';
import { readDrawing } from './pictures';

const DAY_MS = 24 * 60 * 60 * 1000;

/** What was photographed in the shop lately, the oldest first. */
export function createWall({ records, files }: Tools, owner: OwnerPath, { wall = {} }: Shop) {
  for (const [file, { type, access, note, ago }] of Object.entries(wall)) {
    const { id: resourceId } = files.write(owner, readDrawing(file), { type: 'image/jpeg' }, 'private');
    const resourceUrl = files.share(resourceId, access);
    const createdAt = new Date(Date.now() - ago * DAY_MS).toISOString();
    const photo = { ...ownerFields(owner), type, access, note, resourceId, resourceUrl, createdAt };
    records.insert('service-resources', owner, photo);
  }
}
