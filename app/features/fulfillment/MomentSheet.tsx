import { View } from 'react-native';
import { textsOf } from '@/foundation/texts/Localization';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import MomentField, { type Moment, momentOf, readMoment } from './MomentField';

const texts = textsOf();

interface Question {
  label: string;
  /** What is known so far. */
  date: Date | null;
}

/** Asks for another day or hour. */
class MomentSheet extends AnswerSheet<object, Question, Date, { moment: Moment }> {
  override state = { moment: momentOf(new Date()) };

  protected override opened({ date }: Question) {
    this.setState({ moment: momentOf(date ?? new Date()) });
  }

  protected override look({ label }: Question) {
    return { snapPoints: [220], label, onEnter: this.handleOnPressSave, testID: 'fulfillment-moment' };
  }

  handleOnPressSave = () => this.answer(readMoment(this.state.moment));

  protected override content({ label }: Question) {
    return (
      <View style={[this.theme.tablet_center, this.theme.ph24, { gap: 16 }]}>
        <MomentField
          label={label}
          value={this.state.moment}
          onChange={moment => this.setState({ moment })}
          testID="fulfillment-moment"
        />
        <ButtonComponent title={texts.word_save} onPress={this.handleOnPressSave} testID="fulfillment-moment-save" />
      </View>
    );
  }
}

export default withAppearance(MomentSheet);
