import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { withAppearance } from '../base/BaseComponent';
import { RowComponent } from '../lists/RowComponent';
import { FitText } from './FitText';
import liteStyles from './LabelComponent.lite.styles';
import styles, { getContainerHeight } from './LabelComponent.styles';

interface LabelProps {
  label: string;
  /** Exactly as high as the row announces; the label then takes two lines at most. */
  fixedHeight?: boolean;
  /** A divider below the label. */
  line?: boolean;
  lite?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** A label above a field or a group. */
class LabelComponent extends RowComponent<LabelProps> {
  getSize() {
    return getContainerHeight();
  }

  override render() {
    const { label, fixedHeight, line, lite, style } = this.props;
    const look = [this.styles.label_text, lite && liteStyles.label_text];
    return (
      <View style={[this.styles.container, fixedHeight && this.styles.fixed_container, style]}>
        {fixedHeight ? (
          <FitText style={look} numberOfLines={2}>
            {label}
          </FitText>
        ) : (
          <Text style={look}>{label}</Text>
        )}
        {line && <View style={this.styles.line} />}
      </View>
    );
  }
}

export default withAppearance(LabelComponent, styles);
