import { ActivityIndicator, type StyleProp, type TextStyle, View, type ViewStyle } from 'react-native';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { isLiteFocus } from '../base/LitePalette';
import { FitText } from '../parts/FitText';
import liteStyles from './ButtonComponent.lite.styles';
import styles from './ButtonComponent.styles';
import { Touchable } from './Touchable';

export interface ButtonProps {
  title: string;
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
  buttonStyle?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  disabled?: boolean;
  loading?: boolean;
  /** The quieter look, for an action beside a main one. */
  inverse?: boolean;
  /** Answers every press: quick repeated ones, and presses while it looks disabled. */
  allwaysTouchable?: boolean;
  adjustsFontSizeToFit?: boolean;
  testID?: string;
}

/** A second tap within this time is taken for a slip of the finger, so that nothing is charged or saved twice. */
const REPEAT_MS = 400;

class ButtonComponent extends BasePureComponent<ButtonProps> {
  private pressedAt = Number.NEGATIVE_INFINITY;

  handleOnPress = (time: number) => {
    if (!this.props.allwaysTouchable && Math.abs(time - this.pressedAt) < REPEAT_MS) return;
    this.pressedAt = time;
    this.props.onPress?.();
  };

  override render() {
    const { title, style, buttonStyle, textStyle, disabled, loading, inverse, allwaysTouchable, testID } = this.props;
    const lite = isLiteFocus();
    const looks = (entry: keyof typeof liteStyles) => [this.styles[entry], lite && liteStyles[entry]];
    return (
      <View style={[looks('container'), style]}>
        <Touchable
          style={[
            looks('button_container'),
            inverse && looks('inverse_container'),
            buttonStyle,
            disabled && looks('disabled_container'),
          ]}
          activeOpacity={0.8}
          hitSlop={3}
          disabled={loading || (disabled && !allwaysTouchable)}
          onPressAt={this.handleOnPress}
          accessibilityLabel={title}
          aria-disabled={disabled || loading}
          aria-busy={loading}
          testID={testID}
        >
          <FitText
            style={[
              looks('button_title'),
              inverse && !disabled && looks('inverse_title'),
              textStyle,
              disabled && !lite && this.styles.disabled_title,
              loading && { opacity: 0 },
            ]}
            adjustsFontSizeToFit={this.props.adjustsFontSizeToFit ?? true}
            numberOfLines={2}
          >
            {title}
          </FitText>
          {loading && (
            <>
              <View style={looks('loading_overlay')} />
              <View style={this.styles.loading_indicator_container}>
                <ActivityIndicator color={this.colors.textOnDark} />
              </View>
            </>
          )}
        </Touchable>
      </View>
    );
  }
}

export default withAppearance(ButtonComponent, styles);
