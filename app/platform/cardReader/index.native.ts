/*
 * Finds the native modules for card readers and contactless payment, null where the build lacks
 * them. The first is fitted with the `onEvent` that the contract asks for.
 */
import { requireOptionalNativeModule } from 'expo';
import type { CardReaderHardware, MagtekModule, TapToPayModule } from './contract';

type Native = Omit<MagtekModule, 'onEvent'> & {
  addListener(name: string, run: (event: { payload?: string }) => void): { remove(): void };
};

export const cardReaderHardware: CardReaderHardware = {
  magtekModule: () => {
    const native = requireOptionalNativeModule<Native>('MagtekModule');
    // `bind` fixes the event's name, so callers pass only their listener. The method is added to
    // the module itself, not to a copy, and null passes through unchanged.
    return native && Object.assign(native, { onEvent: native.addListener.bind(native, 'onMagtekEvent') });
  },
  tapToPayModule: () => requireOptionalNativeModule<TapToPayModule>('TapToPayModule'),
};
