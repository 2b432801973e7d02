export interface Size {
  width: number;
  height: number;
}

/** How a picture lies behind its frame: the frame's points for each of its dots, and its centre seen from the frame's. */
export interface Placing {
  scale: number;
  x: number;
  y: number;
}

/** What remains of a picture: a part of it, and how large that becomes. */
export interface Cut {
  crop: Size & { originX: number; originY: number };
  resize: Size;
}

const CLOSEST = 8;

const within = (value: number, from: number, to: number) => Math.min(to, Math.max(from, value));

/** Holds a picture within reach. It fills its frame, unless all of it may stand inside. */
export function hold(picture: Size, frame: Size, whole: boolean, { scale, x, y }: Placing): Placing {
  const fits = [frame.width / picture.width, frame.height / picture.height];
  const farthest = whole ? Math.min(...fits) : Math.max(...fits);
  const held = within(scale, farthest, farthest * CLOSEST);
  const free = (length: number, space: number) => Math.max(0, (length * held - space) / 2);
  const [aside, up] = [free(picture.width, frame.width), free(picture.height, frame.height)];
  return { scale: held, x: within(x, -aside, aside), y: within(y, -up, up) };
}

/** Cuts out what the frame shows. `target` is the size of a full frame; small pictures are not blown up to it. */
export function cutOf(picture: Size, frame: Size, { scale, x, y }: Placing, target: Size): Cut {
  const along = (length: number, space: number, shift: number) => {
    const seen = Math.min(length, Math.round(space / scale));
    return [within(Math.round((length - seen) / 2 - shift / scale), 0, length - seen), seen];
  };
  const [originX, width] = along(picture.width, frame.width, x);
  const [originY, height] = along(picture.height, frame.height, y);
  const shrink = Math.min(1, target.width / width, target.height / height);
  const dots = (length: number) => Math.max(1, Math.round(length * shrink));
  return { crop: { originX, originY, width, height }, resize: { width: dots(width), height: dots(height) } };
}
