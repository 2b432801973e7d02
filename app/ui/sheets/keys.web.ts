import type { KeyHolder } from './KeyHolder';

const holders: KeyHolder[] = [];
let lastKeyAt = 0;

/** A scanner types a code and ends it with Enter within a few milliseconds: that confirms nothing. */
const SCANNER_MS = 80;
const CONTROLS = 'a, button, input, textarea, select, [role="button"], [role="link"], [contenteditable]';

const handle = (event: KeyboardEvent) => {
  const typedFast = event.timeStamp - lastKeyAt < SCANNER_MS;
  // What a field has kept back and types late is no scanner's.
  if (event.isTrusted) lastKeyAt = event.timeStamp;
  // Keys that choose Chinese characters belong to the input method.
  if (event.repeat || event.isComposing || event.defaultPrevented) return;
  const holder = holders.at(-1);
  if (event.key === 'Escape') {
    event.preventDefault();
    holder?.onBack();
  }
  const onControl = event.target instanceof Element && event.target.closest(CONTROLS);
  if (event.key === 'Enter' && !typedFast && !onControl) holder?.onEnter?.();
};

/** Gives Escape, the way back of browsers, to the last that asked for it. Returns how to let go. */
export const holdKeys = (holder: KeyHolder) => {
  // On the way in, since text fields keep their keys to themselves.
  if (!holders.length) document.addEventListener('keydown', handle, true);
  holders.push(holder);
  return () => {
    const place = holders.indexOf(holder);
    if (place >= 0) holders.splice(place, 1);
    if (!holders.length) document.removeEventListener('keydown', handle, true);
  };
};
