/*
 * Shows a horizontal row of chips and keeps the selected id in its own state. A press is reported
 * to the owner and then selected here; an owner can also call select through a ref. Selecting
 * makes sure that the chip is drawn, and once that render is done the row scrolls to it. Meanwhile
 * a long row grows by a few chips a frame until the whole list is there.
 */
import React from 'react';
import { ScrollView, type StyleProp, View, type ViewStyle } from 'react-native';
import { texts } from '@/foundation/texts/Localization';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { mouseDrag } from '@/ui/base/mouseDrag';
import styles, { LEAD, LITE_LEAD, liteStyles } from './ChipBar.styles';
import ChipComponent, { type Chip, type ChipId as Id } from './ChipComponent';

interface State {
  selectedId: Id;
  /** So many chips from the start. */
  drawn: number;
}

interface ChipBarProps {
  chips: readonly Chip[];
  /** A first chip for no choice, which is then the one selected at the start. */
  showAllButton?: boolean;
  lite?: boolean;
  onPress?: (id: Id) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** A long bar is drawn a few chips a frame: the first picture shows no more than these. */
const CHIPS_A_FRAME = 8;

/** One row of chips, of which one is selected and in view. Fingers scroll it, and the mouse drags it. */
class ChipBar extends BaseComponent<ChipBarProps, State> {
  /**
   * Read once, at creation: chips that arrive later do not move the selection. Null stands for
   * "all", or for nothing when the bar starts empty.
   */
  override state: State = {
    selectedId: this.props.showAllButton ? null : (this.props.chips[0]?.id ?? null),
    drawn: CHIPS_A_FRAME,
  };
  private list = React.createRef<ScrollView>();
  private content = React.createRef<View>();
  /**
   * Attached to whichever chip is selected at the time, and empty when none is.
   */
  private selected = React.createRef<InstanceType<typeof ChipComponent>>();
  private frame = 0;

  override componentDidMount() {
    this.fill();
  }

  /**
   * Each batch ends in an update that asks for the next, so 20 chips are drawn as 8, 16 and then
   * the full row. A longer list in the props resumes the filling.
   */
  override componentDidUpdate() {
    this.fill();
  }

  override componentWillUnmount() {
    // Otherwise a waiting frame would set state on a bar that is gone.
    cancelAnimationFrame(this.frame);
  }

  private fill() {
    // Updates for other reasons also come through here; cancelling first keeps a single frame
    // waiting.
    cancelAnimationFrame(this.frame);
    if (this.state.drawn >= this.props.chips.length) return;
    this.frame = requestAnimationFrame(() => this.setState(({ drawn }) => ({ drawn: drawn + CHIPS_A_FRAME })));
  }

  /** An id without a chip leaves none selected. */
  select(selectedId: Id) {
    // A chip at place 11 raises drawn to at least 12, since an undrawn chip could not be measured.
    // An unknown id gives -1, which leaves drawn as it is. Scrolling waits for the callback, when
    // the ref points to the new chip.
    const place = this.props.chips.findIndex(({ id }) => id === selectedId);
    this.setState(({ drawn }) => ({ selectedId, drawn: Math.max(drawn, place + 1) }), this.showSelected);
  }

  scrollToOffset(offset: number, animated = true) {
    this.list.current?.scrollTo({ x: Math.max(0, offset), animated });
  }

  /**
   * Puts the selected chip where the first one stands at rest: at 200 with a lead of 24, the row
   * scrolls to 176. With no chip selected it returns to the start.
   */
  private showSelected = () => {
    const lead = this.props.lite ? LITE_LEAD : LEAD;
    if (!this.selected.current || !this.content.current) this.scrollToOffset(0);
    else this.selected.current.measureLeft(this.content.current, left => this.scrollToOffset(left - lead));
  };

  private drag = mouseDrag(x => this.scrollToOffset(x, false));

  private handleOnPress = (id: Id) => {
    // Letting go of the mouse after a drag can also count as a press on the chip beneath it, which
    // must not select it.
    if (this.drag.hasJustEnded()) return;
    this.props.onPress?.(id);
    this.select(id);
  };

  override render() {
    const { chips, showAllButton, lite, style, testID } = this.props;
    const { selectedId, drawn } = this.state;
    // Stands outside the drawn count, so it is there from the first picture.
    const all = showAllButton ? [{ id: null, name: texts.word_all }] : [];
    return (
      <View
        style={[this.styles.container, lite && liteStyles.container, style]}
        role="tablist"
        {...this.drag.panHandlers}
      >
        <ScrollView
          ref={this.list}
          horizontal
          style={this.styles.list}
          showsHorizontalScrollIndicator={false}
          keyboardShouldPersistTaps="handled"
          scrollEventThrottle={16}
          onScroll={this.drag.follow}
        >
          <View ref={this.content} style={[this.styles.list_content, lite && liteStyles.list_content, this.theme.row]}>
            {[...all, ...chips.slice(0, drawn)].map(chip => (
              <ChipComponent
                key={chip.id}
                ref={chip.id === selectedId ? this.selected : undefined}
                chip={chip}
                selected={chip.id === selectedId}
                lite={lite}
                onPress={this.handleOnPress}
                testID={testID && `${testID}-${chip.id ?? 'all'}`}
              />
            ))}
          </View>
        </ScrollView>
        {!lite && <View style={this.styles.line} />}
      </View>
    );
  }
}

export default withAppearance(ChipBar, styles);
