export interface Box {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** Between two tables, so that a chair can be pulled out. */
const SPACE = 40;
const STEP = 20;
/** In steps from where somebody looks. */
const FURTHEST = 60;

const steps = Array.from({ length: 2 * FURTHEST + 1 }, (_, at) => (at - FURTHEST) * STEP);
/** The nearest first. */
const ways = steps
  .flatMap(y => steps.map(x => [x, y] as const))
  .sort(([x, y], [otherX, otherY]) => Math.hypot(x, y) - Math.hypot(otherX, otherY));

/** The middle of the nearest place on which something of this size covers nothing. A room around it is no hindrance. */
export function freePlace([x, y]: readonly [number, number], { width, height }: Omit<Box, 'left' | 'top'>, all: Box[]) {
  const isFree = ([right, down]: readonly [number, number]) => {
    const [left, top] = [x + right - width / 2 - SPACE, y + down - height / 2 - SPACE];
    const [end, bottom] = [left + width + 2 * SPACE, top + height + 2 * SPACE];
    return all.every(box => {
      const isBeside =
        box.left >= end || box.top >= bottom || box.left + box.width <= left || box.top + box.height <= top;
      const isAround =
        box.left <= left && box.top <= top && box.left + box.width >= end && box.top + box.height >= bottom;
      return isBeside || isAround;
    });
  };
  const [right, down] = ways.find(isFree) ?? [0, 0];
  return [x + right, y + down] as const;
}
