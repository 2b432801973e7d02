/*
 * Decides which parts of a table's drawing are filled with the colour of its state. `takesStatus`
 * is the entry for the renderer: it first asks whether the group has any surface of plate size,
 * then sends rectangles through the board test and other shapes through a size test. Known
 * furniture sizes from the group's metadata sharpen the answers; without them opacity, colour and
 * area must do.
 */
import type { CanvasObject, FurnitureSizes } from '@/models/tables/canvas';
import { getScaledBounds, isGroup, normalizeFabricType, TABLE_FROM } from './layout';

// Of a table only its top takes the colour of its state: chairs, dots and the label keep theirs.

const matches = (size: number, wanted: number | undefined) => wanted !== undefined && Math.abs(size - wanted) < 1;
/**
 * An outline alone is enough: a shape without a fill but with a visible stroke counts as painted.
 */
const isPaintedShape = ({ fill, stroke }: CanvasObject) =>
  [fill, stroke].some(color => !!color && color !== 'transparent' && color !== 'none');
const BLACK_SHADOW = /rgba\s*\(\s*0\s*,\s*0\s*,\s*0\s*,/i;

/** Labels, shadows and the dots that mark a seat. */
export function isDecorativeOverlay(shape: CanvasObject, { centerDotRadius, dotRadius }: FurnitureSizes = {}): boolean {
  const kind = normalizeFabricType(shape.type);
  if (kind === 'text') return true;
  if (kind !== 'circle') return false;
  // Sizes match when they differ by less than 1, so 3.5 passes for a known 3. A radius that is not
  // known matches nothing.
  const isDot = [centerDotRadius, dotRadius].some(radius => matches(shape.radius ?? 0, radius));
  return isDot || BLACK_SHADOW.test(shape.fill ?? '');
}

export function isChairShape(shape: CanvasObject, sizes: FurnitureSizes = {}): boolean {
  if (normalizeFabricType(shape.type) !== 'rect') return false;
  const { width, height } = getScaledBounds(shape);
  // Each size falls back on the one before: a `chairSize` of 20 alone stands for chairs of 20 by
  // 20.
  const { chairWidth, chairSize = chairWidth, chairHeight = chairSize, seatBarWidth, seatBarHeight } = sizes;
  if (matches(width, chairSize) && matches(height, chairHeight)) return true;
  if (matches(width, seatBarWidth) && matches(height, seatBarHeight)) return true;
  const { boothWidth, tableWidth = boothWidth } = sizes;
  // A rectangle fainter than 0.9 and no longer than the table is wide also counts as a chair.
  // Without a known width this rule is off.
  return tableWidth !== undefined && (shape.opacity ?? 1) < 0.9 && Math.max(width, height) <= tableWidth;
}

/** The board among the parts of a table: the one of the known size, else the largest. */
export function isTableSurfaceShape(shape: CanvasObject, sizes: FurnitureSizes, siblings: readonly CanvasObject[]) {
  const isBoard = (one: CanvasObject) =>
    normalizeFabricType(one.type) === 'rect' &&
    one.visible !== false &&
    isPaintedShape(one) &&
    !isDecorativeOverlay(one, sizes) &&
    !isChairShape(one, sizes);
  if (!isBoard(shape)) return false;
  const { width, height } = getScaledBounds(shape);
  const { boothWidth, boothHeight, tableWidth = boothWidth, tableHeight = boothHeight } = sizes;
  // Once both sizes are known they alone decide, and the largest part is not sought.
  if (tableWidth && tableHeight) return matches(width, tableWidth) && matches(height, tableHeight);
  const areaOf = (one: CanvasObject) => getScaledBounds(one).width * getScaledBounds(one).height;
  // The search starts from `shape` and moves on only to something strictly larger, so boards of
  // equal area all pass: of 6000, 6000 and 800 the first two do.
  const largest = siblings.filter(isBoard).reduce((best, one) => (areaOf(one) > areaOf(best) ? one : best), shape);
  return areaOf(shape) > 0 && (largest === shape || areaOf(largest) === areaOf(shape));
}

/** Large enough for a plate. */
export function isMainTableSurfaceObject(shape: CanvasObject): boolean {
  const { scaleX = 1, scaleY = 1, radius = 0, rx = 0, ry = 0, objects = [] } = shape;
  if (shape.visible === false) return false;
  if (isGroup(shape)) return objects.some(isMainTableSurfaceObject);
  if (!isPaintedShape(shape)) return false;
  const { width, height } = getScaledBounds(shape);
  // The side that limits a plate: a circle of radius 20 reaches 40 and passes, an ellipse of 30 by
  // 18 gives 36 and does not. Kinds not listed, such as text, count as 0.
  const sizes: Record<string, number> = {
    rect: Math.min(width, height),
    path: Math.min(width, height),
    polygon: Math.min(width, height),
    circle: 2 * radius * Math.max(Math.abs(scaleX), Math.abs(scaleY)),
    ellipse: 2 * Math.min(rx * Math.abs(scaleX), ry * Math.abs(scaleY)),
  };
  return (sizes[normalizeFabricType(shape.type)] ?? 0) >= TABLE_FROM;
}

/** Whether this part of a table takes the colour. Furniture without a board, such as a bar stool, takes it whole. */
export function takesStatus(shape: CanvasObject, { objects = [], metadata }: CanvasObject): boolean {
  const sizes = metadata?.sizes ?? {};
  if (!isPaintedShape(shape)) return false;
  // With no large surface in the group there is no top to single out, so each painted part but the
  // text takes the colour.
  if (!objects.some(isMainTableSurfaceObject)) return normalizeFabricType(shape.type) !== 'text';
  if (normalizeFabricType(shape.type) === 'rect') return isTableSurfaceShape(shape, sizes, objects);
  return isMainTableSurfaceObject(shape) && !isDecorativeOverlay(shape, sizes);
}
