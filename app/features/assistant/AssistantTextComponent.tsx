/*
 * Draws one message as a bubble of selectable text. With self set, the own colours and corners are
 * laid over the base styles; without it, the false or undefined entry in the style array is
 * ignored.
 */
import { Text, View } from 'react-native';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import styles from './AssistantRows.styles';

/** A plain text, at the side of who says it. */
class AssistantTextComponent extends BasePureComponent<{ text: string; self?: boolean }> {
  override render() {
    const { text, self } = this.props;
    return (
      <View style={[this.styles.bubble, self && this.styles.bubble_own]}>
        <Text style={[this.styles.text, self && this.styles.text_own]} selectable>
          {text}
        </Text>
      </View>
    );
  }
}

export default withAppearance(AssistantTextComponent, styles);
