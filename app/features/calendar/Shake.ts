import { Animated } from 'react-native';
import { motion } from '@/platform/motion';

/** Draws the eye to the card that was just brought into sight. */
export class Shake {
  readonly offset = new Animated.Value(0);

  start() {
    this.offset.setValue(0);
    const steps = [8, -8, 6, 0].map(toValue =>
      Animated.timing(this.offset, { toValue, duration: 50, useNativeDriver: motion.hasOwnThread }),
    );
    Animated.sequence(steps).start();
  }
}
