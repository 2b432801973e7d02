/*
 * Wraps the native debug module on Android and is null elsewhere or when the build lacks it. Log
 * lines arrive through the device-wide event emitter, apart from the module's own methods.
 */
import { DeviceEventEmitter, NativeModules, Platform } from 'react-native';
import type { DebugModule } from './contract';

const EVENT = 'onLogReceive';
const native: Omit<DebugModule, 'listen'> | undefined = NativeModules.DebugModule;

export const debugModule: DebugModule | null =
  Platform.OS === 'android' && native
    ? {
        // An installed module may lack any of these methods; then nothing happens, or the exit
        // reason is null.
        start: () => native.start?.(),
        stop: () => native.stop?.(),
        getLastExitReason: async () => (await native.getLastExitReason?.()) ?? null,
        listen: listener => {
          const subscription = DeviceEventEmitter.addListener(EVENT, listener);
          return () => subscription.remove();
        },
      }
    : null;
