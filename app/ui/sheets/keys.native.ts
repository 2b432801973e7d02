import { BackHandler } from 'react-native';
import type { KeyHolder } from './KeyHolder';

/** Gives the hardware back button to the last that asked for it. Returns how to let go. */
export const holdKeys = ({ onBack }: KeyHolder) => {
  const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
    onBack();
    return true;
  });
  return () => subscription.remove();
};
