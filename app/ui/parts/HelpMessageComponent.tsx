import { ActivityIndicator, type StyleProp, Text, type TextStyle, View, type ViewStyle } from 'react-native';
import { withAppearance } from '../base/BaseComponent';
import { LitePalette } from '../base/LitePalette';
import { RowComponent } from '../lists/RowComponent';
import { FitText } from './FitText';
import liteStyles from './HelpMessageComponent.lite.styles';
import styles, { getContainerHeight } from './HelpMessageComponent.styles';
import { Icon } from './Icon';

interface HelpMessageProps {
  title: string;
  subtitle?: string;
  icon?: string;
  /** A spinner in place of the icon. */
  loading?: boolean;
  lite?: boolean;
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
}

/** Explains an empty or a waiting list. */
class HelpMessageComponent extends RowComponent<HelpMessageProps> {
  getSize() {
    return getContainerHeight();
  }

  override render() {
    const { title, subtitle, icon, loading, lite, style, textStyle } = this.props;
    const accent = lite ? LitePalette.icon : this.colors.secondaryAccent;
    return (
      <View style={[this.styles.container, lite && liteStyles.container, style]}>
        <View style={this.styles.title_container}>
          {loading ? (
            <ActivityIndicator size={22} color={accent} />
          ) : (
            icon && <Icon name={icon} size={22} color={accent} />
          )}
          <Text style={[this.styles.title_text, lite && liteStyles.title_text]} numberOfLines={1}>
            {title}
          </Text>
        </View>
        {!!subtitle && (
          <FitText style={[this.styles.subtitle_text, lite && liteStyles.subtitle_text, textStyle]} numberOfLines={2}>
            {subtitle}
          </FitText>
        )}
      </View>
    );
  }
}

export default withAppearance(HelpMessageComponent, styles);
