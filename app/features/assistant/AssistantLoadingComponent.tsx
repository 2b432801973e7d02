/*
 * Shows a bubble with a short text and a spinner, in the styles shared with the other assistant
 * rows. It has no state: AssistantChatView places it after the last item for as long as its
 * loading flag is set.
 */
import { ActivityIndicator, Text, View } from 'react-native';
import { assistant } from '@/foundation/texts/assistant';
import { textsOf } from '@/foundation/texts/Localization';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import styles from './AssistantRows.styles';

const texts = textsOf(assistant);

/** Stands where the answer will be. */
class AssistantLoadingComponent extends BasePureComponent {
  override render() {
    return (
      <View style={this.styles.item}>
        <View style={this.styles.bubble} role="status">
          <Text style={this.styles.text}>{texts.word_thinking}</Text>
          <ActivityIndicator size="small" color={this.colors.secondaryAccent} />
        </View>
      </View>
    );
  }
}

export default withAppearance(AssistantLoadingComponent, styles);
