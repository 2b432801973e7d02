/*
 * Keeps the code typed so far and draws one character in each cell. It reads no keys itself: the
 * owner calls addCode, removeCode and clear on the instance and hears back through
 * onCodeCompleted. Each change goes to the private field first and then to the state, from which
 * the cells are drawn.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { Touchable } from '../controls/Touchable';
import styles from './CodeElementsComponent.styles';

interface CodeElementsProps {
  size: number;
  /** Every cell is filled. */
  onCodeCompleted?: (code: string) => void;
  /** The row was pressed: the keyboard may have gone. */
  onPressCursor?: () => void;
  style?: StyleProp<ViewStyle>;
  testIDPrefix?: string;
}

/** Shows a code in a row of cells, as it is typed on the number pad. */
class CodeElementsComponent extends BaseComponent<CodeElementsProps, { code: string }> {
  override state = { code: '' };
  /**
   * State may be applied later, so two quick keys could start from the same old code; this field
   * is current at once.
   */
  private code = '';

  addCode(character: string) {
    // A full code takes no more, so it is not reported again.
    if (this.code.length >= this.props.size) return;
    this.code += character;
    const { code } = this;
    // Runs once the last character is in the state. The constant keeps the code of this very call.
    this.setState({ code }, () => {
      if (code.length === this.props.size) this.props.onCodeCompleted?.(code);
    });
  }

  removeCode() {
    this.code = this.code.slice(0, -1);
    this.setState({ code: this.code });
  }

  /** For a code that was refused. */
  clear() {
    this.code = '';
    this.setState({ code: '' });
  }

  renderCell(place: number) {
    const { code } = this.state;
    const { testIDPrefix } = this.props;
    // With 12 typed of 4, places 0 and 1 are plain, 2 has the cursor and 3 is empty. A full code
    // shows no cursor.
    const look = place === code.length ? this.styles.cursor_cell : place > code.length && this.styles.empty_cell;
    return (
      <View key={place} style={[this.styles.cell, look]} testID={testIDPrefix && `${testIDPrefix}-${place}`}>
        <Text style={this.styles.code_text}>{code[place]}</Text>
      </View>
    );
  }

  override render() {
    const { size, style, onPressCursor } = this.props;
    const { code } = this.state;
    return (
      <Touchable
        style={[this.styles.container, style]}
        hitSlop={2}
        onPress={onPressCursor}
        accessibilityLabel={`${[...code].join(' ')} (${code.length} / ${size})`}
      >
        {Array.from({ length: size }, (_, place) => this.renderCell(place))}
      </Touchable>
    );
  }
}

export default withAppearance(CodeElementsComponent, styles);
