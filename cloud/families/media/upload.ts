import { aside } from '../../aside/aside';
import { contentTypeOf } from '../../contentType';
import { Refusal } from '../../http';
import type { Call } from '../../rest/call';

const MIB = 1024 * 1024;
const MOST = { picture: 25 * MIB, film: 50 * MIB };

export interface Shown {
  name: string;
  type: string;
  body: Buffer;
}

/** The picture or film that was sent, known by its content: whatever else calls itself one is refused. */
export async function readShown({ file }: Call, { films = false } = {}): Promise<Shown> {
  if (!file) throw new Refusal(400, 'request/file_missing', 'A file is needed');
  const body = Buffer.from(await file.arrayBuffer());
  const type = contentTypeOf(body);
  const isFilm = type === 'video/mp4';
  if (!type || (isFilm && !films))
    throw new Refusal(415, 'media/unknown_type', films ? 'This is no picture and no MP4 film' : 'This is no picture');
  if (body.length > (isFilm ? MOST.film : MOST.picture)) throw new Refusal(413, 'media/too_large', 'This is too large');
  return { name: file.name, type, body };
}

/** A picture of a film, which the device has drawn that sends it. */
export function stillOf(film: Shown, still: unknown): Shown | null {
  const body = typeof still === 'string' && film.type === 'video/mp4' && Buffer.from(still, 'base64');
  return body && contentTypeOf(body) === 'image/jpeg' ? { name: 'still', type: 'image/jpeg', body } : null;
}

/** A small copy for lists. The pictures that are small by their kind need none. */
export async function thumbnailOf({ type, body }: Shown): Promise<Shown | null> {
  if (type !== 'image/png' && type !== 'image/jpeg') return null;
  try {
    const small = await aside('drawThumbnail', new Uint8Array(body));
    return small && { name: 'thumbnail', type, body: Buffer.from(small) };
  } catch {
    throw new Refusal(415, 'media/unreadable', 'This picture cannot be read');
  }
}
