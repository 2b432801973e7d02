import { type StyleProp, Text, type TextStyle, type ViewStyle } from 'react-native';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { Icon } from '../parts/Icon';
import styles from './ButtonIconComponent.styles';
import { Touchable } from './Touchable';

interface ButtonIconProps {
  icon: string;
  iconSize?: number;
  title: string;
  /** Without the raised look. */
  flat?: boolean;
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  iconStyle?: StyleProp<TextStyle>;
  testID?: string;
}

/** A small pill with an icon and a title. */
class ButtonIconComponent extends BaseComponent<ButtonIconProps> {
  override render() {
    const { icon, iconSize, title, flat, onPress, style, textStyle, iconStyle, testID } = this.props;
    return (
      <Touchable
        style={[this.styles.container, !flat && this.theme.elevation3, style]}
        activeOpacity={0.8}
        hitSlop={7}
        onPress={onPress}
        testID={testID}
      >
        <Icon name={icon} size={iconSize} style={[this.styles.icon, iconStyle]} />
        <Text style={[this.styles.title_text, textStyle]}>{title}</Text>
      </Touchable>
    );
  }
}

export default withAppearance(ButtonIconComponent, styles);
