import { View, type ViewStyle } from 'react-native';
import type { FadeInProps } from './FadeInProps';

/** The browser runs this by itself, so the fade goes on while the page computes. */
export const FadeIn = ({ to, duration, style, children }: FadeInProps) => {
  const fade = {
    opacity: to,
    animationKeyframes: [{ from: { opacity: 0 }, to: { opacity: to } }],
    animationDuration: `${duration}ms`,
  } as ViewStyle;
  return <View style={[style, fade]}>{children}</View>;
};
