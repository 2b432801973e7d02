import type { ReactNode, Ref } from 'react';
import {
  type GestureResponderEvent,
  Platform,
  Pressable,
  type PressableProps,
  type StyleProp,
  View,
  type ViewStyle,
} from 'react-native';

interface TouchableProps extends Omit<PressableProps, 'style' | 'children' | 'onPress' | 'hitSlop'> {
  style?: StyleProp<ViewStyle>;
  /** Opacity while pressed. */
  activeOpacity?: number;
  /** How far beyond its edges it can be pressed: fingers need 44 points. */
  hitSlop?: number;
  onPress?: () => void;
  /** Hears when it was pressed, in milliseconds since some moment: a busy device calls late. */
  onPressAt?: (time: number) => void;
  children?: ReactNode;
  ref?: Ref<View>;
}

interface KeyPress {
  nativeEvent: { key: string };
  preventDefault(): void;
}

// The page's style sheet gives what carries this mark its looks under the mouse.
const mark = { dataSet: { touchable: '' } };

/** Switches, tabs and choices take the space bar too; the browser's press handling knows it for buttons only. */
const withSpaceBar = (onPress?: () => void) => ({
  onKeyDown: (event: KeyPress) => {
    if (event.nativeEvent.key !== ' ') return;
    event.preventDefault();
    onPress?.();
  },
});

/** Browsers know no `hitSlop`, so this unseen child takes the presses around its parent. */
const Reach = ({ by }: { by: number }) => (
  <View style={{ position: 'absolute', top: -by, right: -by, bottom: -by, left: -by }} />
);

/** Browsers and devices write the name of the time differently. */
const timeOf = ({ nativeEvent }: GestureResponderEvent) =>
  nativeEvent.timestamp ?? (nativeEvent as unknown as Event).timeStamp;

/** Whatever can be pressed: fades under the finger, answers the mouse and the keyboard. */
export const Touchable = ({
  style,
  activeOpacity = 0.7,
  disabled,
  hitSlop,
  onPress,
  onPressAt,
  role,
  children,
  ...rest
}: TouchableProps) => (
  <Pressable
    accessibilityRole={role ? undefined : 'button'}
    {...(disabled ? null : mark)}
    {...(role && !disabled ? withSpaceBar(onPress) : null)}
    {...rest}
    role={role}
    disabled={disabled}
    hitSlop={hitSlop}
    onPress={event => {
      onPress?.();
      onPressAt?.(timeOf(event));
    }}
    style={({ pressed }) => [style, pressed && { opacity: activeOpacity }]}
  >
    {Platform.OS === 'web' && !!hitSlop && <Reach by={hitSlop} />}
    {children}
  </Pressable>
);
