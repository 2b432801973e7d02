/*
 * Shows the title of the current option in a row and opens a sheet with all options when that is
 * pressed. It keeps no choice of its own: a pick goes to `onChange`, and the row changes once the
 * owner passes the new `value`.
 */
import React from 'react';
import ComboSelectorComponent, { type ComboOption } from '../sheets/ComboSelectorComponent';
import OptionRowComponent from './OptionRowComponent';

interface SelectRowProps<Value> {
  title: string;
  value: Value;
  options: ComboOption<Value>[];
  onChange: (value: Value) => void;
  /** Said for a value that is not on offer. */
  missing?: string;
  testID?: string;
}

/** A setting that takes one of a few values, from a sheet. */
export default class SelectRow<Value> extends React.Component<SelectRowProps<Value>> {
  private sheet = React.createRef<ComboSelectorComponent<Value>>();

  override render() {
    const { title, value, options, onChange, missing, testID } = this.props;
    // Compared by identity, so an object must be the very one in `options`. Without a match the
    // sheet is presented with undefined.
    const chosen = options.find(option => option.value === value);
    return (
      <>
        <OptionRowComponent
          title={title}
          subtitle={chosen?.title ?? missing}
          onPress={() => this.sheet.current?.present(chosen)}
          testID={testID}
        />
        <ComboSelectorComponent
          ref={this.sheet}
          title={title}
          options={options}
          onPress={option => onChange(option.value)}
          testID={testID && `${testID}-sheet`}
        />
      </>
    );
  }
}
