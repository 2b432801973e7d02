import { useLayoutEffect, useRef } from 'react';
import { Text, type TextProps } from 'react-native';
import { smallestScale } from './smallestScale';

const ROUNDS = 4;

const shown = new Set<HTMLElement>();
const waiting = new Set<HTMLElement>();

const letters = document.createRange();
/** Browsers round a place to parts of a point that nobody sees. */
const ROUNDING = 0.05;

/** How much smaller the letters must be; 1 when all of them can be seen. */
const roomOf = (element: HTMLElement) => {
  const { clientWidth, scrollWidth, clientHeight, scrollHeight } = element;
  letters.selectNodeContents(element);
  // Elements tell their widths in whole points, but half a point too much costs the last letters.
  const { width } = letters.getBoundingClientRect();
  const inPoints = (element.getBoundingClientRect().width + ROUNDING) / width;
  // Smaller letters need fewer lines as well, so the height shrinks twice.
  return Math.min(1, inPoints || 1, clientWidth / scrollWidth, Math.sqrt(clientHeight / scrollHeight)) || 1;
};

/** Measures all texts of one drawing together: each write between two reads would lay out the page again. */
const fitAll = () => {
  let texts = [...waiting].map(element => ({ element, scale: 1, smallest: smallestScale(element.textContent) }));
  waiting.clear();
  for (let round = 0; texts.length && round < ROUNDS; round++) {
    texts = texts
      .map(text => ({ ...text, room: roomOf(text.element) }))
      .filter(({ room }) => room < 1)
      .map(({ room, ...text }) => ({ ...text, scale: Math.max(text.smallest, text.scale * room * 0.99) }));
    for (const { element, scale, smallest } of texts) {
      element.style.zoom = String(scale);
      if (scale === smallest) element.style.overflowWrap = 'anywhere';
    }
  }
};

const fitSoon = (element: HTMLElement) => {
  element.style.zoom = '';
  element.style.overflowWrap = 'normal'; // a long word shrinks before it breaks
  if (!waiting.size) queueMicrotask(fitAll);
  waiting.add(element);
};

// The shipped faces are wider or narrower than those that stand in for them.
document.fonts?.addEventListener('loadingdone', () => shown.forEach(fitSoon));

/** A text that shrinks until it fits its place; the browser has no such setting, so it is measured here. */
export const FitText = ({ numberOfLines = 1, adjustsFontSizeToFit = true, ...rest }: TextProps) => {
  const text = useRef<Text>(null);
  useLayoutEffect(() => {
    const element = text.current as unknown as HTMLElement | null;
    if (!element || !adjustsFontSizeToFit) return;
    shown.add(element);
    fitSoon(element);
    return () => {
      shown.delete(element);
    };
  });
  return <Text {...rest} ref={text} numberOfLines={numberOfLines} />;
};
