import type { ReactNode, Ref } from 'react';
import { Pressable, type PressableProps, type StyleProp, type View, type ViewStyle } from 'react-native';

export interface TouchableProps extends Omit<PressableProps, 'style' | 'children'> {
  style?: StyleProp<ViewStyle>;
  /** Opacity while pressed. */
  activeOpacity?: number;
  children?: ReactNode;
  ref?: Ref<View>;
}

// The page's style sheet gives what carries this mark its hover and keyboard-focus looks.
const mark = { dataSet: { touchable: '' } };

/** Whatever can be pressed: fades under the finger, answers the mouse and the keyboard. */
export const Touchable = ({ style, activeOpacity = 0.7, disabled, ...rest }: TouchableProps) => (
  <Pressable
    accessibilityRole="button"
    {...(disabled ? null : mark)}
    {...rest}
    disabled={disabled}
    style={({ pressed }) => [style, pressed && { opacity: activeOpacity }]}
  />
);
