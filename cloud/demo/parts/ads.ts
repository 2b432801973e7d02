import { MediaType } from '@/models/media/Media';
import type { Tools } from '../../rest/call';
import { type OwnerPath, ownerFields } from '../../rest/records';
import type { Shop } from '../Shop';
import { readDrawing } from './pictures';

/** Pictures and films of its library, each with the ad that shows it. */
export function createAds({ records, files }: Tools, owner: OwnerPath, { ads = {} }: Shop) {
  const createdAt = new Date().toISOString();
  /** Lies beside the film under its name. */
  const stillOf = (film: string) => {
    const still = files.write(owner, readDrawing(film.replace('.mp4', '.jpg')), { type: 'image/jpeg' });
    return { thumbnailResourceId: still.id, thumbnailResourceUrl: still.url };
  };
  for (const [file, { name, on }] of Object.entries(ads)) {
    const type = file.endsWith('.mp4') ? 'video/mp4' : 'image/jpeg';
    const { id: resourceId, url: resourceUrl } = files.write(owner, readDrawing(file), { name, type });
    const common = { ...ownerFields(owner), createdAt };
    const media = records.insert('medias', owner, {
      ...{ ...common, type: MediaType.USER, resourceId, resourceUrl },
      ...(type === 'video/mp4' && stillOf(file)),
    });
    records.insert('media-ads', owner, { ...common, mediaId: media.id, mediaTargetType: on, views: 0, clicks: 0 });
  }
}
