import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export interface FadeInProps {
  /** The opacity it ends with. */
  to: number;
  duration: number;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}
