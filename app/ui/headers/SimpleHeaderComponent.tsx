/*
 * Shows one section title at the bottom of a row, in the normal or the lite look. The lite flag
 * has to steer getSize and render alike, because the looks differ in height: 48 for lite, 64
 * otherwise.
 */
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { withAppearance } from '../base/BaseComponent';
import { RowComponent } from '../lists/RowComponent';
import { FitText } from '../parts/FitText';
import liteStyles, { getLiteContainerHeight } from './SimpleHeaderComponent.lite.styles';
import styles, { getContainerHeight } from './SimpleHeaderComponent.styles';

interface SimpleHeaderProps {
  title: string;
  lite?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** The title of a section. */
class SimpleHeaderComponent extends RowComponent<SimpleHeaderProps> {
  getSize() {
    return this.props.lite ? getLiteContainerHeight() : getContainerHeight();
  }

  /**
   * Later styles win, so the lite ones replace the normal ones and the caller's style has the last
   * word on the container.
   */
  override render() {
    const { title, lite, style } = this.props;
    return (
      <View style={[this.styles.container, lite && liteStyles.container, style]}>
        <FitText style={[this.styles.title_text, lite && liteStyles.title_text]} role="heading" aria-level={2}>
          {title}
        </FitText>
      </View>
    );
  }
}

export default withAppearance(SimpleHeaderComponent, styles);
