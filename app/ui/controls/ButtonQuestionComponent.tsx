import { type StyleProp, Text, type TextStyle, View, type ViewStyle } from 'react-native';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import styles from './ButtonQuestionComponent.styles';
import { Touchable } from './Touchable';

interface ButtonQuestionProps {
  question: string;
  action: string;
  questionStyle?: StyleProp<TextStyle>;
  actionStyle?: StyleProp<TextStyle>;
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** A question with the action that answers it; the whole line can be pressed. */
class ButtonQuestionComponent extends BasePureComponent<ButtonQuestionProps> {
  override render() {
    const { question, action, questionStyle, actionStyle, onPress, style, testID } = this.props;
    const content = (
      <>
        <Text style={[this.styles.question_text, questionStyle]}>{question}</Text>
        <Text style={[this.styles.action_text, actionStyle]}>{action}</Text>
      </>
    );
    const look = [this.styles.container, style];
    if (!onPress) return <View style={look}>{content}</View>;
    return (
      <Touchable style={look} onPress={onPress} testID={testID}>
        {content}
      </Touchable>
    );
  }
}

export default withAppearance(ButtonQuestionComponent, styles);
