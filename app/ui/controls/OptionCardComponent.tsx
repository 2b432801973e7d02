import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { FitText } from '../parts/FitText';
import { Icon, type IconType } from '../parts/Icon';
import styles from './OptionCardComponent.styles';
import { Touchable } from './Touchable';

export interface OptionCardProps {
  title: string;
  subtitle?: string;
  icon: string;
  iconType?: IconType;
  iconSize?: number;
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** A large card for one of a few choices. */
class OptionCardComponent extends BasePureComponent<OptionCardProps> {
  override render() {
    const { title, subtitle, icon, iconType, iconSize = 40, onPress, style, testID } = this.props;
    return (
      <Touchable style={[this.styles.container, style]} onPress={onPress} testID={testID}>
        <View style={this.styles.square}>
          <Icon name={icon} type={iconType} size={iconSize} color={this.colors.primaryAccent} />
        </View>
        <View style={this.styles.content}>
          <View style={this.styles.text_container}>
            <FitText style={this.styles.title_text}>{title}</FitText>
            {!!subtitle && (
              <Text style={this.styles.subtitle_text} numberOfLines={2}>
                {subtitle}
              </Text>
            )}
          </View>
          <View style={this.styles.icon_container}>
            <Icon name="chevron-right" color={this.colors.iconMuted} />
          </View>
        </View>
      </Touchable>
    );
  }
}

export default withAppearance(OptionCardComponent, styles);
