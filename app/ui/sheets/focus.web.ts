import type { View } from 'react-native';

const element = (view: View | null) => view as unknown as HTMLElement | null;
const isTextField = (node: Element) => node.matches('input, textarea, [contenteditable]');

/** Covered content takes neither the mouse nor the focus, and readers leave it out. */
export const setCovered = (view: View | null, covered: boolean) => {
  const node = element(view);
  if (node && node.inert !== covered) node.inert = covered;
};

/** Remembers who has the focus. Returns the way back, which does nothing once the person has gone elsewhere. */
export const rememberFocus = () => {
  const before = document.activeElement;
  return (left: View | null) => {
    const now = document.activeElement;
    const free = !now || now === document.body || element(left)?.contains(now);
    if (!free || !(before instanceof HTMLElement) || !before.isConnected) return;
    // On a touch screen the keyboard would come up again.
    if (isTextField(before) && window.matchMedia?.('(pointer: coarse)').matches) return;
    before.focus({ preventScroll: true });
  };
};

/** Unless something inside has asked for the focus already. */
export const moveFocusInto = (view: View | null) => {
  const node = element(view);
  if (node && !node.contains(document.activeElement)) node.focus({ preventScroll: true });
};
