import type { Scanner, ScannerListener } from './contract';
import { TypedCode } from './TypedCode';

const listeners = new Set<ScannerListener>();

/** What a simulated scanner reads. */
export const readCode = (code: string) => {
  for (const listener of listeners) listener.onCode(code);
};

/** At a computer a scanner is a keyboard: its codes have to be told from what people type. */
export const scanner: Scanner = {
  listen(listener) {
    const typed = new TypedCode(listener);
    listeners.add(listener);
    // Before anybody else hears of the key.
    window.addEventListener('keydown', typed.handle, true);
    return () => {
      listeners.delete(listener);
      window.removeEventListener('keydown', typed.handle, true);
    };
  },
};
