import type { View } from 'react-native';

/** Tells what a computer's keyboard types to this part of a screen: no field has the focus, and no sheet lies above it. */
export const listenToTypedKeys = (place: () => View | null, onKey: (key: string) => void) => {
  const handle = ({ key, target, ctrlKey, metaKey, altKey }: KeyboardEvent) => {
    const view = place() as unknown as HTMLElement | null;
    const elsewhere = target instanceof Element && target.matches('input, textarea, [contenteditable]');
    if (view && !view.closest('[inert]') && !elsewhere && !ctrlKey && !metaKey && !altKey) onKey(key);
  };
  document.addEventListener('keydown', handle);
  return () => document.removeEventListener('keydown', handle);
};
