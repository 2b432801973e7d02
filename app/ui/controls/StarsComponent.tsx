/*
 * Draws a value as a row of five stars, each of which can be pressed to give a rating. The owner
 * keeps the value; a press reports the number of the star and changes nothing here.
 */
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { Icon } from '../parts/Icon';
import { Touchable } from './Touchable';

interface StarsProps {
  /** May end between two stars. */
  value: number;
  size?: number;
  /** Says what a star means, for those who cannot see it. */
  label: (stars: number) => string;
  /**
   * Without it the stars are disabled and merely show the value.
   */
  onPress?: (stars: number) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

const STARS = [1, 2, 3, 4, 5];
const container: ViewStyle = { height: 50, flexDirection: 'row', alignItems: 'center', justifyContent: 'center' };
const cell: ViewStyle = { minWidth: 44, height: 50, alignItems: 'center', justifyContent: 'center' };

/**
 * A star is full once the value reaches it, and half when the value lies anywhere between it and
 * the one before. So 3.5 gives three full, one half and one outlined, and 3.1 looks the same. The
 * color follows the same lower bound, which makes a half star gold too.
 */
const iconOf = (star: number, value: number) =>
  value >= star ? 'star' : value > star - 1 ? 'star-half-full' : 'star-outline';

/** How good something was. */
class StarsComponent extends BasePureComponent<StarsProps> {
  override render() {
    const { value, size = 36, label, onPress, style, testID } = this.props;
    return (
      <View style={[container, style]}>
        {STARS.map(star => (
          <Touchable
            key={star}
            style={cell}
            activeOpacity={0.8}
            disabled={!onPress}
            onPress={() => onPress?.(star)}
            aria-pressed={value >= star}
            accessibilityLabel={label(star)}
            testID={testID}
          >
            <Icon
              name={iconOf(star, value)}
              size={size}
              color={value > star - 1 ? this.colors.gold : this.colors.iconMuted}
            />
          </Touchable>
        ))}
      </View>
    );
  }
}

export default withAppearance(StarsComponent);
