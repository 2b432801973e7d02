import { Keyboard } from 'react-native';

/** A bar above the keys of a hardware keypad counts as a keyboard too, but none that one can type on is so low. */
const LOWEST = 150;

/** Tells when the keyboard that was shown turns out to be a device's own keypad. Returns how to stop. */
export const watchForHardwareKeypad = (tell: () => void) => {
  const subscription = Keyboard.addListener('keyboardDidShow', () => {
    const shown = Keyboard.metrics();
    if (shown && shown.height <= LOWEST) tell();
  });
  return () => subscription.remove();
};
