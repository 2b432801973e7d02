import type { View } from 'react-native';

/** Devices tell by themselves that another screen has opened. */
export const tellScreen = (_view: View | null) => {};
