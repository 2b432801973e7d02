/*
 * Asks for a single number in a bottom sheet and hands the answer back through `answer`. The value
 * in the question seeds the state on opening, typing replaces it there, and both the save button
 * and the keyboard's submit key send what the state then holds. Whether the input is good enough
 * is read from the mounted field through its ref, so the rule passed to that field decides.
 */
import React from 'react';
import { View } from 'react-native';
import { texts } from '@/foundation/texts/Localization';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import AmountField, { type AmountFieldProps } from '@/ui/controls/AmountField';
import ButtonComponent from '@/ui/controls/ButtonComponent';

interface Question extends Pick<AmountFieldProps, 'kind' | 'value' | 'maxLength'> {
  title: string;
  /** Wrong below it, and why. */
  least?: number;
  tooLow?: string;
}

/** Asks for the one number of an item that is to change, without its whole form. */
class NumberSheet extends AnswerSheet<object, Question, number | null, { value: number | null }> {
  override state = { value: null as number | null };
  private field = React.createRef<AmountField>();

  /**
   * Replaces whatever an earlier opening left in the state, so that each question starts from its
   * own value.
   */
  protected override opened({ value }: Question) {
    this.setState({ value });
  }

  protected override accepts() {
    return this.field.current?.isValid() ?? false;
  }

  protected override look({ title }: Question) {
    return { snapPoints: [210], label: title, testID: 'item-number' };
  }

  private handleOnPressSave = () => this.answer(this.state.value);

  /**
   * With `least` at its default of 0, the field is neither required nor given a lower limit. With
   * `least` 5, a typed 4 is wrong because 4 < 5, and so is an empty field, since null counts as 0
   * there.
   */
  protected override content({ title, kind, maxLength, least = 0, tooLow = '' }: Question) {
    const { value } = this.state;
    return (
      <View style={[this.theme.tablet_center, this.theme.ph24, { gap: 16 }]}>
        <AmountField
          ref={this.field}
          kind={kind}
          value={value}
          onChange={typed => this.setState({ value: typed })}
          placeholder={title}
          required={least > 0}
          {...(least > 0 && { onValidate: () => ({ value: (value ?? 0) < least, text: tooLow }) })}
          maxLength={maxLength}
          selectTextOnFocus
          autoFocus
          onSubmitEditing={this.handleOnPressSave}
          testID="item-number-value"
        />
        <ButtonComponent title={texts.word_save} onPress={this.handleOnPressSave} testID="item-number-save" />
      </View>
    );
  }
}

export default withAppearance(NumberSheet);
