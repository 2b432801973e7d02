import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { withAppearance } from '../base/BaseComponent';
import { LitePalette } from '../base/LitePalette';
import { Touchable } from '../controls/Touchable';
import { RowComponent } from '../lists/RowComponent';
import { FitText } from './FitText';
import { Icon, type IconType } from './Icon';
import styles, { getContainerHeight, getLiteContainerHeight, liteStyles } from './ManageCardComponent.styles';

interface ManageCardProps {
  title: string;
  subtitle?: string;
  icon: string;
  iconType?: IconType;
  iconSize?: number;
  onPress?: () => void;
  lite?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** Invites to add or manage what the list around it shows. */
class ManageCardComponent extends RowComponent<ManageCardProps> {
  getSize() {
    return this.props.lite ? getLiteContainerHeight() : getContainerHeight();
  }

  override render() {
    const { title, subtitle, icon, iconType, iconSize = 28, onPress, lite, style, testID } = this.props;
    return (
      <Touchable
        // The lite card has one size of its own, whatever the screen gives the normal one.
        style={[this.styles.container, style, lite && liteStyles.container]}
        onPress={onPress}
        testID={testID}
      >
        <View style={[this.styles.icon_container, lite && liteStyles.icon_container]}>
          <Icon
            name={icon}
            type={iconType}
            size={lite ? 24 : iconSize}
            color={lite ? LitePalette.icon : this.colors.primaryAccent}
          />
        </View>
        <View style={this.styles.text_container}>
          <FitText style={[this.styles.title_text, lite && liteStyles.title_text]}>{title}</FitText>
          {!!subtitle && (
            <Text style={[this.styles.subtitle_text, lite && liteStyles.subtitle_text]} numberOfLines={2}>
              {subtitle}
            </Text>
          )}
        </View>
      </Touchable>
    );
  }
}

export default withAppearance(ManageCardComponent, styles);
