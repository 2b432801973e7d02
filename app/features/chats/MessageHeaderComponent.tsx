import { Text, View } from 'react-native';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import styles from './MessageRows.styles';

/** The day on which the messages below it were written. */
class MessageHeaderComponent extends BasePureComponent<{ title: string }> {
  override render() {
    return (
      <View style={this.styles.day}>
        <Text style={this.styles.day_text}>{this.props.title}</Text>
      </View>
    );
  }
}

export default withAppearance(MessageHeaderComponent, styles);
