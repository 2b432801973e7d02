import type { Ref } from 'react';
import type { View, ViewProps } from 'react-native';

/** At each of the places, the view has the opacity, or stands as far down, as the list of the same length says. */
export interface FollowingProps<Place> extends ViewProps {
  place: Place;
  at: number[];
  opacity?: number[];
  translateY?: number[];
  ref?: Ref<View>;
}
