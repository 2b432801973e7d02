import type { View } from 'react-native';

/** Devices give the keys of their keyboards to text fields only. */
export const listenToTypedKeys = (_place: () => View | null, _onKey: (key: string) => void) => () => {};
