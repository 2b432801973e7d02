/*
 * A sheet with one text field, in which a plate is typed by hand. Opening fills the field, typing
 * keeps the state in step with it, and both the confirm button and the keyboard's submit key run
 * one handler, which answers with the tidied text.
 */
import { textsOf } from '@/foundation/texts/Localization';
import { vehicleRecognition } from '@/foundation/texts/vehicles/vehicleRecognition';
import { plateOf } from '@/models/customers/plates';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { TextSheetContent } from '@/ui/sheets/TextSheetContent';

const texts = textsOf(vehicleRecognition);

/** Asks for a plate that no camera could read; it is presented with the one that was read wrongly, if any. */
class PlateSelectorComponent extends AnswerSheet<object, string | undefined, string, { text: string }> {
  override state = { text: '' };

  protected override opened(plate: string | undefined) {
    // Replaces whatever an earlier presentation left in the field.
    this.setState({ text: plate ?? '' });
  }

  protected override look() {
    return { snapPoints: [230], label: texts.vehicle_plate_type, testID: 'plate' };
  }

  private handleOnPressContinue = () => {
    const text = this.state.text.trim().toUpperCase();
    // Text that plateOf turns down gives no answer, so it stays in the field to be corrected. For
    // example, " ab123 " is both checked and answered as "AB123".
    if (plateOf(text)) this.answer(text);
  };

  protected override content() {
    return (
      <TextSheetContent
        title={texts.vehicle_plate_type}
        placeholder={texts.vehicle_plate_number}
        value={this.state.text}
        onChangeText={text => this.setState({ text })}
        onSubmitEditing={this.handleOnPressContinue}
        autoCapitalize="characters"
        autoCorrect={false}
        maxLength={16}
        onConfirm={this.handleOnPressContinue}
        testIDPrefix="plate"
      />
    );
  }
}

export default withAppearance(PlateSelectorComponent);
