const PNG = Buffer.from([0x89, 0x50, 0x4e, 0x47]);
const JPEG = Buffer.from([0xff, 0xd8]);

/** More than any camera of a phone gives. A file of 2 KB can unfold to gigabytes. */
export const MOST_POINTS = 50_000_000;

/** Of how many points a picture in PNG or JPEG is made, as its head says before anything is unfolded; else not a number. */
export function pointsOf(file: Buffer): number {
  if (file.subarray(0, 4).equals(PNG)) return file.readUInt32BE(16) * file.readUInt32BE(20);
  if (!file.subarray(0, 2).equals(JPEG)) return Number.NaN;
  // Parts follow one another, each with its kind and length. Those of a frame hold the size, but for three of other use.
  for (let at = 2; at + 9 < file.length; at += 2 + file.readUInt16BE(at + 2)) {
    const kind = file[at + 1];
    const isFrame = kind >= 0xc0 && kind <= 0xcf && ![0xc4, 0xc8, 0xcc].includes(kind);
    if (isFrame) return file.readUInt16BE(at + 5) * file.readUInt16BE(at + 7);
  }
  return Number.NaN;
}
