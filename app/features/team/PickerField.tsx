import React, { type ReactElement, type Ref } from 'react';
import type { Field } from '@/ui/controls/Field';
import PressField from '@/ui/controls/PressField';

interface Picker<Item> {
  present(chosen: Item[], onAnswer: (chosen: Item[]) => void): void;
}

interface PickerFieldProps<Item> {
  value: Item | null;
  /** Receives null when nothing is chosen any more. */
  onChange: (value: Item | null) => void;
  placeholder: string;
  /** Said while nothing is chosen. */
  none: string;
  sheet: (ref: Ref<any>) => ReactElement;
  testID?: string;
}

/** A field that takes a record of the business from a sheet, or none of them. */
export default class PickerField<Item extends { name: string | null }>
  extends React.Component<PickerFieldProps<Item>>
  implements Field
{
  private sheet = React.createRef<Picker<Item>>();

  isValid() {
    return true;
  }

  focus = () => {
    const { value, onChange } = this.props;
    this.sheet.current?.present(value ? [value] : [], ([chosen]) => onChange(chosen ?? null));
  };

  override render() {
    const { value, placeholder, none, sheet, testID } = this.props;
    return (
      <>
        <PressField text={value?.name ?? none} placeholder={placeholder} onPress={this.focus} testID={testID} />
        {sheet(this.sheet)}
      </>
    );
  }
}
