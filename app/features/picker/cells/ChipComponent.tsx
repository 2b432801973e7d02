/*
 * Draws one chip as a tab, with a coloured dot if it has a colour, and passes its id on when
 * pressed. It does not know its neighbours: the bar decides which chip is selected and asks the
 * chip for its position in order to scroll to it.
 */
import React from 'react';
import { Text, View } from 'react-native';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { Touchable } from '@/ui/controls/Touchable';
import styles, { liteStyles } from './ChipComponent.styles';

/** Null is the id of "all". */
export type ChipId = number | null;

export interface Chip {
  id: ChipId;
  name: string;
  color?: string;
}

interface ChipProps {
  chip: Chip;
  selected: boolean;
  lite?: boolean;
  onPress: (id: ChipId) => void;
  testID?: string;
}

/** One choice among others of its kind. */
class ChipComponent extends BasePureComponent<ChipProps> {
  private view = React.createRef<View>();

  /** Tells how far from the start of its bar it stands. */
  measureLeft(bar: View, tell: (left: number) => void) {
    // Answers through the callback, and not at all while the chip is not mounted. Further measures
    // that come with the left edge are ignored.
    this.view.current?.measureLayout(bar, tell);
  }

  /**
   * Adds the id itself, so the bar can give one unchanging handler to all chips instead of a new
   * function for each.
   */
  handleOnPress = () => this.props.onPress(this.props.chip.id);

  /**
   * Later styles win: lite goes over the plain look, and selected over both, with its own lite
   * layer last.
   */
  override render() {
    const { chip, selected, lite, testID } = this.props;
    return (
      <Touchable
        ref={this.view}
        style={[
          this.styles.chip,
          lite && liteStyles.chip,
          selected && [this.styles.chip_selected, lite && liteStyles.chip_selected],
        ]}
        onPress={this.handleOnPress}
        role="tab"
        aria-selected={selected}
        accessibilityLabel={chip.name}
        testID={testID}
      >
        {chip.color && <View style={[this.styles.dot, { backgroundColor: chip.color }]} />}
        <Text
          style={[
            this.styles.title_text,
            lite && liteStyles.title_text,
            selected && [this.styles.title_selected_text, lite && liteStyles.title_selected_text],
          ]}
          numberOfLines={1}
        >
          {chip.name}
        </Text>
      </Touchable>
    );
  }
}

export default withAppearance(ChipComponent, styles);
