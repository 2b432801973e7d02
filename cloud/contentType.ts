const PICTURES: [type: string, at: number, begins: Buffer][] = [
  ['image/png', 0, Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a])],
  ['image/jpeg', 0, Buffer.from([0xff, 0xd8, 0xff])],
  ['image/gif', 0, Buffer.from('GIF8')],
  ['image/webp', 8, Buffer.from('WEBP')],
];

/** The families of MP4. Photos of phones and films of other players stand in the same kind of box under other names. */
const FILMS = /^(iso[\dm]|mp4\d|avc1|M4V |MSNV|dash|3gp\d|cmf[2c])$/;

/** What a file is by what stands in it, whatever it is called: a picture that browsers show, or a film in MP4. */
export function contentTypeOf(file: Buffer): string | null {
  const [picture] = PICTURES.find(([, at, begins]) => file.subarray(at, at + begins.length).equals(begins)) ?? [];
  if (picture) return picture;
  const isFilm = file.toString('latin1', 4, 8) === 'ftyp' && FILMS.test(file.toString('latin1', 8, 12));
  return isFilm ? 'video/mp4' : null;
}
