export interface Point {
  latitude: number;
  longitude: number;
}

const PRECISION = 1e5;
/** Each character carries five bits; this one says that more follow. */
const MORE = 0x20;

/** Reads the way that a route service encodes: differences between points, in hundred-thousandths of a degree. */
export function decodePolyline(text: string): Point[] {
  const points: Point[] = [];
  const at = [0, 0];
  let place = 0;
  while (place < text.length) {
    for (const axis of [0, 1]) {
      let value = 0;
      let shift = 0;
      let bits = MORE;
      while (bits >= MORE && place < text.length) {
        bits = text.charCodeAt(place++) - 63;
        value |= (bits & (MORE - 1)) << shift;
        shift += 5;
      }
      at[axis] += value & 1 ? ~(value >> 1) : value >> 1;
    }
    points.push({ latitude: at[0] / PRECISION, longitude: at[1] / PRECISION });
  }
  return points;
}
