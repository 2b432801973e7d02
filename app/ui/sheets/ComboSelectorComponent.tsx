import React from 'react';
import ActionSheet from '../archetypes/ActionSheet';

export interface ComboOption<Value = any> {
  title: string;
  value: Value;
}

interface ComboSelectorProps<Value> {
  title: string;
  options: ComboOption<Value>[];
  onPress: (option: ComboOption<Value>) => void;
  testID?: string;
}

/** Offers a few values, of which one may be marked as the present one. */
export default class ComboSelectorComponent<Value = any> extends React.Component<ComboSelectorProps<Value>> {
  private sheet = React.createRef<InstanceType<typeof ActionSheet>>();

  present(chosen?: ComboOption<Value> | null) {
    const { title, options, onPress } = this.props;
    this.sheet.current?.present({
      title,
      actions: options.map(option => ({
        title: option.title,
        selected: option.value === chosen?.value,
        onPress: () => onPress(option),
      })),
    });
  }

  override render() {
    return <ActionSheet ref={this.sheet} testID={this.props.testID ?? 'combo-selector'} />;
  }
}
