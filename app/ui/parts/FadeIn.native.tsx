import { useEffect, useRef } from 'react';
import { Animated } from 'react-native';
import type { FadeInProps } from './FadeInProps';

export const FadeIn = ({ to, duration, style, children }: FadeInProps) => {
  const opacity = useRef(new Animated.Value(0)).current;
  useEffect(() => {
    Animated.timing(opacity, { toValue: to, duration, useNativeDriver: true }).start();
  }, [opacity, to, duration]);
  return <Animated.View style={[style, { opacity }]}>{children}</Animated.View>;
};
