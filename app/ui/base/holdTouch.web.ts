import type { HoldTouch } from './holdTouchProps';

export const holdTouch: HoldTouch = (view, isHeld) => {
  const element = view as unknown as HTMLElement | null;
  const keep = (event: Event) => {
    if (isHeld() && event.cancelable) event.preventDefault();
  };
  // A menu of the browser's own would end the touch.
  for (const type of ['touchmove', 'contextmenu']) element?.addEventListener(type, keep, { passive: false });
  return () => {
    for (const type of ['touchmove', 'contextmenu']) element?.removeEventListener(type, keep);
  };
};
