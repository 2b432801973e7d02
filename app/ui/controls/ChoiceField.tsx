import React from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { Icon } from '../parts/Icon';
import ComboSelectorComponent, { type ComboOption } from '../sheets/ComboSelectorComponent';
import type { Field } from './Field';
import TextInputComponent, { type TextInputComponentProps } from './TextInputComponent';
import { Touchable } from './Touchable';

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

const styles = (colors: Palette) => ({
  text: { color: colors.primaryText },
  end: { marginRight: 12 },
});

/** A field of a form that takes one of a few values, from a sheet. */
class ChoiceField extends BaseComponent<ChoiceFieldProps> implements Field {
  private input = React.createRef<InstanceType<typeof TextInputComponent>>();
  private sheet = React.createRef<ComboSelectorComponent>();

  isValid() {
    return this.input.current?.isValid() ?? false;
  }
  focus() {
    this.handleOnPress();
  }

  private get chosen() {
    return this.props.options.find(({ value }) => value === this.props.value);
  }

  handleOnPress = () => this.sheet.current?.present(this.chosen);

  override render() {
    const { onChange, options, placeholder, required, missing, style, testID } = this.props;
    const title = this.chosen?.title ?? missing ?? '';
    return (
      <>
        <Touchable
          style={style}
          onPress={this.handleOnPress}
          role="combobox"
          accessibilityLabel={title ? `${placeholder}: ${title}` : placeholder}
          testID={testID}
        >
          <View pointerEvents="none" aria-hidden>
            <TextInputComponent
              ref={this.input}
              value={title}
              placeholder={placeholder}
              required={required}
              editable={false}
              tabIndex={-1}
              textStyle={this.styles.text}
              end={<Icon name="chevron-down" color={this.colors.secondaryAccent} style={this.styles.end} />}
            />
          </View>
        </Touchable>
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

export default withAppearance(ChoiceField, styles);
