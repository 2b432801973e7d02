/*
 * Draws one chip and tells a list how wide it is. The row that is asked for its size need not be
 * the instance on the screen, so renderComponent puts a ref on the element that it returns, and
 * getSize can read the measured width through it. handleOnLayout stores that width on the instance
 * that is drawn.
 */
import React from 'react';
import { type LayoutChangeEvent, type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { underWhite } from '@/foundation/format/colors';
import { withAppearance } from '../base/BaseComponent';
import { Touchable } from '../controls/Touchable';
import { RowComponent } from './RowComponent';
import styles, { getContainerWidth } from './StatusScrollableComponent.styles';

interface StatusScrollableProps {
  text: string;
  selected?: boolean;
  /** The ground of the selected chip. */
  color?: string;
  /** The colour of a mark before the text. */
  mark?: string;
  /** Without it the chip only tells. */
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** A chip of a bar that filters a list. As a row of a horizontal list, its size is its width. */
class StatusScrollableComponent extends RowComponent<StatusScrollableProps> {
  private width = 0;
  private drawn = React.createRef<StatusScrollableComponent>();

  getSize(): number {
    // Zero counts as not measured: first comes the own width, then that of the drawn chip, then
    // 138.
    return this.width || this.drawn.current?.width || getContainerWidth();
  }

  override renderComponent() {
    // The clone keeps the key and props of the element and takes this ref in place of one it had.
    return React.cloneElement(super.renderComponent(), { ref: this.drawn } as object);
  }

  handleOnLayout = ({ nativeEvent }: LayoutChangeEvent) => {
    // A plain field, so no render follows; the new width counts from the next call of getSize.
    this.width = nativeEvent.layout.width;
  };

  renderBody() {
    const { text, selected, mark, color = this.colors.optionSelectedBackground } = this.props;
    // Without a color, or with this very one, the ground is used as it is, with the option border
    // and text. Another color goes through underWhite first, as the text on it is textOnDark.
    const option = color === this.colors.optionSelectedBackground;
    return (
      <View
        style={[
          this.styles.body,
          selected && [
            this.styles.body_selected,
            { backgroundColor: option ? color : underWhite(color) },
            option && this.styles.body_option,
          ],
        ]}
      >
        {mark && <View style={[this.styles.mark, { backgroundColor: mark }]} />}
        <Text
          style={[
            this.styles.label_text,
            selected && (option ? this.styles.label_option_text : this.styles.label_selected_text),
          ]}
          numberOfLines={1}
        >
          {text}
        </Text>
      </View>
    );
  }

  override render() {
    const { text, selected, onPress, style, testID } = this.props;
    const look = [this.styles.container, style];
    // A chip that cannot be pressed gets no radio role, but it is measured all the same.
    if (!onPress) {
      return (
        <View style={look} onLayout={this.handleOnLayout}>
          {this.renderBody()}
        </View>
      );
    }
    return (
      <Touchable
        style={look}
        role="radio"
        aria-checked={!!selected}
        accessibilityLabel={text}
        onPress={onPress}
        onLayout={this.handleOnLayout}
        testID={testID}
      >
        {this.renderBody()}
      </Touchable>
    );
  }
}

export default withAppearance(StatusScrollableComponent, styles);
