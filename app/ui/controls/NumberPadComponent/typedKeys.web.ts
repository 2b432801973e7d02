import type { View } from 'react-native';

/** Lets the computer's keyboard work the keypad, unless a field has the focus or a sheet lies above it. */
export const listenToTypedKeys = (keypad: () => View | null, onKey: (key: string) => void) => {
  const handle = ({ key, target, ctrlKey, metaKey, altKey }: KeyboardEvent) => {
    const view = keypad() as unknown as HTMLElement | null;
    const elsewhere = target instanceof Element && target.matches('input, textarea, [contenteditable]');
    if (view && !view.closest('[inert]') && !elsewhere && !ctrlKey && !metaKey && !altKey) onKey(key);
  };
  document.addEventListener('keydown', handle);
  return () => document.removeEventListener('keydown', handle);
};
