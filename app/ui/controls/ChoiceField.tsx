/*
 * A form field that shows the title of the chosen option and opens a sheet to change it. The
 * parent holds the value; a choice goes out through onChange and comes back as a prop. The sheet
 * takes its options as props on each render, so those that arrive while it is open can appear.
 */
import React from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import ComboSelectorComponent, { type ComboOption } from '../sheets/ComboSelectorComponent';
import type { Field } from './Field';
import PressField from './PressField';
import type { TextInputComponentProps } from './TextInputComponent';

interface ChoiceFieldProps extends Pick<TextInputComponentProps, 'onSubmitEditing' | 'submitBehavior'> {
  value: any;
  onChange: (value: any) => void;
  options: ComboOption[];
  placeholder: string;
  required?: boolean;
  /** Said for a value that is not on offer now, as that of a device which is not plugged in. */
  missing?: string;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** A field of a form that takes one of a few values, from a sheet. */
export default class ChoiceField extends React.Component<ChoiceFieldProps> implements Field {
  private field = React.createRef<InstanceType<typeof PressField>>();
  private sheet = React.createRef<ComboSelectorComponent>();

  readonly opens = true;

  /**
   * Validity is left to the inner field, and counts as false until that is mounted.
   */
  isValid() {
    return this.field.current?.isValid() ?? false;
  }
  focus() {
    this.handleOnPress();
  }

  /**
   * Compares with ===, so an object as value must be the very one in the options. With no match
   * the field shows missing, or nothing, and the sheet opens without a chosen option.
   */
  private get chosen() {
    return this.props.options.find(({ value }) => value === this.props.value);
  }

  handleOnPress = () => this.sheet.current?.present(this.chosen);

  override render() {
    const { onChange, options, placeholder, required, missing, style, testID } = this.props;
    return (
      <>
        <PressField
          ref={this.field}
          text={this.chosen?.title ?? missing ?? ''}
          placeholder={placeholder}
          onPress={this.handleOnPress}
          required={required}
          style={style}
          testID={testID}
        />
        <ComboSelectorComponent
          ref={this.sheet}
          title={placeholder}
          options={options}
          onPress={({ value }) => onChange(value)}
          testID={testID && `${testID}-sheet`}
        />
      </>
    );
  }
}
