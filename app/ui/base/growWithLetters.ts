import { letterScale, lineScale } from './letters';

/** Lower ones are lines, bars and marks. */
const LOWEST = 16;

/**
 * Styles name heights for letters of the usual size. Larger ones get as much more: everywhere but in pictures, buttons and
 * marks, which have a width of their own and keep their shape.
 */
export function growWithLetters(styles: Record<string, any> | undefined) {
  const scale = letterScale();
  if (scale === 1 || !styles) return styles;
  const grown = Object.entries(styles).map(([name, style]) => {
    if (!style || typeof style !== 'object') return [name, style];
    const { width, height, minHeight, lineHeight } = style;
    const isBox = typeof width !== 'number';
    return [
      name,
      {
        ...style,
        ...(isBox && height > LOWEST && { height: height * scale }),
        ...(isBox && minHeight > LOWEST && { minHeight: minHeight * scale }),
        ...(lineHeight && { lineHeight: lineHeight * lineScale() }),
      },
    ];
  });
  return Object.fromEntries(grown);
}
