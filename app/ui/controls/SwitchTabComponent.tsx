/*
 * Draws two options side by side as a radio group and marks the one whose value equals the
 * owner's. A press on the other reports its value through `onChange`; the mark moves when the
 * owner passes that value back. Both halves come from the same method, which is told the side.
 */
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { FitText } from '../parts/FitText';
import { Icon } from '../parts/Icon';
import styles from './SwitchTabComponent.styles';
import { Touchable } from './Touchable';

interface SwitchTabOption<Value = any> {
  label: string;
  icon: string;
  /**
   * Compared with `===`, so objects must be the very same ones in the option and in the group's
   * `value`.
   */
  value: Value;
  /** Where its place beside the other one is not enough. */
  testID?: string;
}
interface SwitchTabProps<Value = any> {
  leftOption: SwitchTabOption<Value>;
  rightOption: SwitchTabOption<Value>;
  value: Value;
  onChange: (value: Value) => void;
  /** Without side margins of its own, among the fields of a section. */
  flush?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** One of two. The caller keeps the choice. */
class SwitchTabComponent extends BasePureComponent<SwitchTabProps> {
  /**
   * The side picks the rounded corners of the highlight and ends the test ID where the option has
   * none of its own.
   */
  renderOption(option: SwitchTabOption, side: 'left' | 'right') {
    const { value, onChange, testID } = this.props;
    // If the value matches neither option, neither is marked and both can be pressed. A press on
    // the marked one does nothing, so `onChange` is not called without a change. The highlight
    // comes before the touchable so that it lies beneath the icon and label.
    const selected = option.value === value;
    return (
      <>
        {selected && <View style={[this.styles.highlight, this.styles[`highlight_${side}`]]} />}
        <Touchable
          style={this.styles.option}
          role="radio"
          aria-checked={selected}
          accessibilityLabel={option.label}
          onPress={() => selected || onChange(option.value)}
          testID={option.testID ?? (testID && `${testID}-${side}`)}
        >
          <Icon name={option.icon} size={20} color={selected ? this.colors.primaryAccent : this.colors.secondaryText} />
          <FitText style={[this.styles.label_text, selected && this.styles.label_selected_text]}>
            {option.label}
          </FitText>
        </Touchable>
      </>
    );
  }

  override render() {
    const { leftOption, rightOption, flush, style, testID } = this.props;
    return (
      <View style={[this.styles.container, style]} role="radiogroup" testID={testID}>
        <View style={this.styles.row}>
          <View style={[this.styles.frame, flush && this.styles.frame_flush]}>
            {this.renderOption(leftOption, 'left')}
            {this.renderOption(rightOption, 'right')}
          </View>
        </View>
      </View>
    );
  }
}

export default withAppearance(SwitchTabComponent, styles);
