import { PixelRatio } from 'react-native';

/** How much larger than usual the person reads. */
export const letterScale = () => PixelRatio.getFontScale();

/** The same for the places of lines: the device sees to them by itself. */
export const lineScale = () => 1;
