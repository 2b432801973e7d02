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
  private chosen?: ComboOption<Value> | null;

  private get offer() {
    const { title, options, onPress } = this.props;
    const actions = options.map(option => ({
      title: option.title,
      selected: option.value === this.chosen?.value,
      onPress: () => onPress(option),
    }));
    return { title, actions };
  }

  present(chosen?: ComboOption<Value> | null) {
    this.chosen = chosen;
    this.sheet.current?.present(this.offer);
  }

  /** Some of the values may arrive while people look for them. */
  override componentDidUpdate({ options }: ComboSelectorProps<Value>) {
    if (options.length !== this.props.options.length) this.sheet.current?.renew(this.offer);
  }

  override render() {
    return <ActionSheet ref={this.sheet} testID={this.props.testID ?? 'combo-selector'} />;
  }
}
