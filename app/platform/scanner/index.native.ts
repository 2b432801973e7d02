import { DeviceEventEmitter } from 'react-native';
import type { Scanner } from './contract';

/** The Android build passes on what the scanners of payment terminals tell the whole device. */
const EVENT = 'onScannerReceive'; // assumed

export const scanner: Scanner = {
  listen({ onCode }) {
    const subscription = DeviceEventEmitter.addListener(EVENT, ({ code }) => onCode(String(code)));
    return () => subscription.remove();
  },
};
