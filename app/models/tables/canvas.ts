/** Sizes of the parts of a table, by which its top is told from the chairs. */
export interface FurnitureSizes {
  chairSize?: number;
  chairWidth?: number;
  chairHeight?: number;
  seatBarWidth?: number;
  seatBarHeight?: number;
  tableWidth?: number;
  tableHeight?: number;
  boothWidth?: number;
  boothHeight?: number;
  centerDotRadius?: number;
  dotRadius?: number;
}

/** What a shape of a floor plan stands for. */
export interface CanvasMetadata {
  /** Of the table. */
  id?: number;
  label?: string;
  seats?: number;
  sizes?: FurnitureSizes;
}

/** A shape as the editor of floor plans saves it. Everything else that it writes is kept and not read. */
export interface CanvasObject {
  type: string;
  visible?: boolean;
  left?: number;
  top?: number;
  width?: number;
  height?: number;
  scaleX?: number;
  scaleY?: number;
  angle?: number;
  originX?: string | number;
  originY?: string | number;
  radius?: number;
  rx?: number;
  ry?: number;
  path?: (string | number)[][];
  points?: unknown;
  fill?: string | null;
  stroke?: string | null;
  strokeWidth?: number;
  opacity?: number;
  text?: string;
  fontSize?: number;
  fontFamily?: string;
  fontWeight?: string | number;
  objects?: CanvasObject[];
  metadata?: CanvasMetadata | null;
}

/** A whole drawing. */
export interface Canvas {
  objects?: CanvasObject[];
  background?: string;
}
