import { useContext } from 'react';
import { Animated, Dimensions, type StyleProp, type ViewStyle } from 'react-native';
import { AppearanceContext } from '../AppearanceContext';
import { theme } from '../theme';

interface ShadowBackdropProps {
  /** Where the sheet stands: -1 closed, 0 at its lowest snap point. */
  animatedIndex: Animated.Value;
  style?: StyleProp<ViewStyle>;
}

/** Dims the screen as a sheet rises. */
export const ShadowBackdropComponent = ({ animatedIndex, style }: ShadowBackdropProps) => {
  const appearance = useContext(AppearanceContext);
  if (!appearance) return null;
  const opacity = animatedIndex.interpolate({ inputRange: [-1, 0], outputRange: [0, 0.7], extrapolate: 'clamp' });
  const { height } = Dimensions.get('window');
  return (
    <Animated.View style={[theme(appearance.colors).shadow, { height, pointerEvents: 'none' }, style, { opacity }]} />
  );
};
