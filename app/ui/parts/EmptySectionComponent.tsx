import { type StyleProp, View, type ViewStyle } from 'react-native';
import { withAppearance } from '../base/BaseComponent';
import { LitePalette } from '../base/LitePalette';
import { heightOfRow, RowComponent } from '../lists/RowComponent';
import liteStyles from './EmptySectionComponent.lite.styles';
import styles, { getContainerHeight } from './EmptySectionComponent.styles';
import { FitText } from './FitText';
import { Icon } from './Icon';

interface EmptySectionProps {
  icon: string;
  title: string;
  height?: number;
  lite?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** Stands where a section has nothing. */
class EmptySectionComponent extends RowComponent<EmptySectionProps> {
  getSize() {
    return this.props.height ?? getContainerHeight();
  }

  override render() {
    const { icon, title, lite, style } = this.props;
    if (this.getSize() === 0) return null;
    return (
      <View style={[this.styles.container, lite && liteStyles.container, { height: heightOfRow(this) }, style]}>
        <View style={this.styles.content}>
          <Icon name={icon} size={34} color={lite ? LitePalette.icon : this.colors.secondaryText} />
          <FitText style={[this.styles.title_text, lite && liteStyles.title_text]} numberOfLines={2}>
            {title}
          </FitText>
        </View>
      </View>
    );
  }
}

export default withAppearance(EmptySectionComponent, styles);
