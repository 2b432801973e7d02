import type { Canvas, CanvasObject } from '@/models/tables/canvas';

// Where everything of a floor plan lies, in the units of its drawing.

export interface Bounds {
  minX: number;
  minY: number;
  maxX: number;
  maxY: number;
}
interface Size {
  width: number;
  height: number;
}

const MARGIN = { x: 44, y: 36 };
/** The smallest table is drawn at least so large at its full size, so that a finger hits it. */
const LEAST_TABLE = 72;
/** What is smaller is no table. */
export const TABLE_FROM = 40;
const USUAL_TABLE = 80;

/** The drawing, as text or as a record; nothing where it cannot be read. */
export function parseLayout(layout: unknown): Canvas | null {
  try {
    const canvas = typeof layout === 'string' ? JSON.parse(layout) : layout;
    return Array.isArray(canvas?.objects) && canvas.objects.length ? canvas : null;
  } catch {
    return null;
  }
}

const KINDS: Record<string, string> = { textbox: 'text', itext: 'text', 'i-text': 'text' };
/** Editors write `Rect` or `rect`, and have several kinds of text. */
export const normalizeFabricType = (type: string | undefined) => {
  const kind = (type ?? '').toLowerCase();
  return KINDS[kind] ?? kind;
};
export const isGroup = ({ type, objects }: CanvasObject) => normalizeFabricType(type) === 'group' || !!objects;

/** As large as it is drawn. */
export const getScaledBounds = ({ width = 0, height = 0, scaleX, scaleY }: CanvasObject): Size => ({
  width: width * (scaleX || 1),
  height: height * (scaleY || 1),
});

export function computeBounds(objects: readonly CanvasObject[]): Bounds {
  const reach = (place: 'left' | 'top', size: 'width' | 'height') =>
    objects.flatMap(shape => [-1, 1].map(side => (shape[place] ?? 0) + (side * getScaledBounds(shape)[size]) / 2));
  const [across, down] = [reach('left', 'width'), reach('top', 'height')];
  return {
    minX: Math.min(...across) - MARGIN.x,
    minY: Math.min(...down) - MARGIN.y,
    maxX: Math.max(...across) + MARGIN.x,
    maxY: Math.max(...down) + MARGIN.y,
  };
}
export const sizeOf = ({ minX, minY, maxX, maxY }: Bounds): Size => ({ width: maxX - minX, height: maxY - minY });

const hasTable = ({ metadata }: CanvasObject) => metadata?.id !== undefined && metadata.id !== null;

/** Across its shorter side, also of those within groups. */
export function getSmallestTableSize(objects: readonly CanvasObject[]): number | null {
  const sizes = objects.flatMap((shape): number[] => {
    const { width = 0, height = 0, scaleX = 1, scaleY = 1 } = shape;
    const own = hasTable(shape) ? [Math.min(width * scaleX, height * scaleY)] : [];
    return [...own, getSmallestTableSize(shape.objects ?? []) ?? 0];
  });
  const tables = sizes.filter(size => size >= TABLE_FROM);
  return tables.length ? Math.min(...tables) : null;
}

/** The whole room is seen, unless its tables would be too small for a finger: then it reaches beyond the area. */
export function computeSvgDimensions(area: Size, content: Size, objects: readonly CanvasObject[], zoom = 1) {
  const whole = Math.min(area.width / content.width, area.height / content.height);
  const scale = Math.max(whole, LEAST_TABLE / (getSmallestTableSize(objects) ?? USUAL_TABLE)) * zoom;
  return { svgWidth: content.width * scale, svgHeight: content.height * scale };
}

// Shapes -------------------------------------------------------------------------------------------------------------

export function buildTransform({ left = 0, top = 0, angle, scaleX = 1, scaleY = 1 }: CanvasObject): string {
  return [
    `translate(${left}, ${top})`,
    ...(angle ? [`rotate(${angle})`] : []),
    ...(scaleX !== 1 || scaleY !== 1 ? [`scale(${scaleX}, ${scaleY})`] : []),
  ].join(' ');
}

/** How far a shape of this size begins before its place. */
export const startOf = (origin: string | number | undefined, size: number) =>
  origin === 'center' || origin === 0.5 ? -size / 2 : origin === 'right' || origin === 'bottom' ? -size : 0;

type Point = [x: number, y: number];
const toPoint = (point: any): Point[] =>
  Array.isArray(point) ? [[point[0], point[1]]] : Number.isFinite(point?.x) ? [[point.x, point.y]] : [];

export function fabricPointsToSvgPoints(points: unknown): string | null {
  if (typeof points === 'string') return points || null;
  return Array.isArray(points)
    ? points
        .flatMap(toPoint)
        .map(point => point.join(','))
        .join(' ')
    : null;
}

export const fabricPathToSvgD = (path: unknown): string =>
  Array.isArray(path) ? path.flatMap(step => (Array.isArray(step) ? [step.join(' ')] : [])).join(' ') : '';

/** The ends of a path's steps and curves; its letters stand before them. */
const pointsOfPath = (path: (string | number)[][] = []): Point[] =>
  path.flatMap(([, ...numbers]) =>
    numbers.flatMap((x, at): Point[] => (at % 2 ? [] : [[Number(x), Number(numbers[at + 1])]])),
  );

/** Corners are kept as they were drawn, while the place of the shape is the middle of them all. */
export function middleOf({ type, points, path }: CanvasObject): Point {
  const corners = normalizeFabricType(type) === 'path' ? pointsOfPath(path) : [points ?? []].flat().flatMap(toPoint);
  const [across, down] = [0, 1].map(axis => corners.map(point => point[axis]).filter(Number.isFinite));
  const middle = (values: number[]) => (values.length ? (Math.min(...values) + Math.max(...values)) / 2 : 0);
  return [middle(across), middle(down)];
}

// Taps ---------------------------------------------------------------------------------------------------------------

export const collectTableObjects = (objects: readonly CanvasObject[]) =>
  objects.filter(shape => hasTable(shape) && shape.visible !== false);

/** The table that is drawn there; of two, the upper one. */
export function findTappedTable(
  objects: readonly CanvasObject[],
  tap: { x: number; y: number },
  { svgWidth, svgHeight }: { svgWidth: number; svgHeight: number },
): CanvasObject | undefined {
  const bounds = computeBounds(objects);
  const { width, height } = sizeOf(bounds);
  const [x, y] = [bounds.minX + (tap.x * width) / svgWidth, bounds.minY + (tap.y * height) / svgHeight];
  return collectTableObjects(objects).findLast(shape => {
    const size = getScaledBounds(shape);
    return Math.abs(x - (shape.left ?? 0)) <= size.width / 2 && Math.abs(y - (shape.top ?? 0)) <= size.height / 2;
  });
}
