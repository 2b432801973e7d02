import { type StyleProp, Text, type TextStyle, type ViewStyle } from 'react-native';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import liteStyles from './LinkButtonComponent.lite.styles';
import styles from './LinkButtonComponent.styles';
import { Touchable } from './Touchable';

interface LinkButtonProps {
  title: string;
  onPress?: () => void;
  lite?: boolean;
  style?: StyleProp<ViewStyle>;
  titleStyle?: StyleProp<TextStyle>;
  testID?: string;
}

/** A secondary action as a text: view all, remove, cancel. */
class LinkButtonComponent extends BaseComponent<LinkButtonProps> {
  override render() {
    const { title, onPress, lite, style, titleStyle, testID } = this.props;
    return (
      <Touchable style={[this.styles.container, style]} hitSlop={5} onPress={onPress} testID={testID}>
        <Text style={[this.styles.title_text, lite && liteStyles.title_text, titleStyle]}>{title}</Text>
      </Touchable>
    );
  }
}

export default withAppearance(LinkButtonComponent, styles);
