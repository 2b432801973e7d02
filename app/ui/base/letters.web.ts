/** Most second lines of rows have this size. A browser that is told a smallest one writes them larger. */
const USUAL = 15;
/** Too large for any such setting. */
const UNTOUCHED = 150;

const widthAt = (size: number) => {
  const text = document.createElement('span');
  text.textContent = 'Tandrel';
  text.style.cssText = `position: absolute; visibility: hidden; font: ${size}px sans-serif`;
  document.body.append(text);
  const { width } = text.getBoundingClientRect();
  text.remove();
  return width / size;
};

let scale = 0;
/** How much larger than usual the person reads. */
export const letterScale = () => {
  // Letters of different sizes never have quite the same shape.
  if (!scale) scale = Math.max(1, Math.round((10 * widthAt(USUAL)) / widthAt(UNTOUCHED)) / 10) || 1;
  return scale;
};

/** The same for the places of lines, which the browser leaves as they are. */
export const lineScale = letterScale;
