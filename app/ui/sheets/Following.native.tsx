import { Animated, Easing } from 'react-native';
import type { FollowingProps } from './FollowingProps';

/** Where a sheet stands, counted in snap points: -1 is closed, 0 the lowest of them. */
export class SheetPlace {
  readonly value = new Animated.Value(-1);

  /** Without a duration at once, as a finger wants it. */
  moveTo(place: number, duration = 0) {
    if (!duration) this.value.setValue(place);
    else {
      const easing = Easing.out(Easing.cubic);
      Animated.timing(this.value, { toValue: place, duration, easing, useNativeDriver: true }).start();
    }
  }
}

/** A view that moves with a sheet. */
export const Following = ({ place, at, opacity, translateY, style, ...rest }: FollowingProps<SheetPlace>) => {
  const between = (outputRange: number[]) =>
    place.value.interpolate({ inputRange: at, outputRange, extrapolate: 'clamp' });
  return (
    <Animated.View
      {...rest}
      style={[
        style,
        opacity && { opacity: between(opacity) },
        translateY && { transform: [{ translateY: between(translateY) }] },
      ]}
    />
  );
};
