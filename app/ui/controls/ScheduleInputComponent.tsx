/*
 * Edits a range of two hours with an optional switch that turns it off. It holds no values of its
 * own: each change goes through `tell`, which puts it over the present props and reports the whole
 * range to the owner, who must pass it back for it to show. While the range is off the hour fields
 * are not drawn, which also decides how `focus` and `isValid` behave.
 */
import React from 'react';
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { schedule } from '@/foundation/texts/schedule';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { isLiteFocus } from '../base/LitePalette';
import type { Field } from './Field';
import HourField from './HourField';
import IconButton from './IconButton';
import { Toggle } from './Toggle';
import { Touchable } from './Touchable';

const texts = textsOf(schedule);

interface ScheduleInputProps {
  /** Both on the 24-hour clock. The owner keeps them, also while the range is off. */
  startHour?: string | null;
  endHour?: string | null;
  title?: string;
  /** Whether the hours apply; on where they always do. */
  active?: boolean;
  /** The range can be switched off. */
  optional?: boolean;
  /**
   * Gets all three values at each change, not just the one that changed.
   */
  onChange?: (startHour: string, endHour: string, active: boolean) => void;
  /** Copies the hours to where the owner offers it. */
  onPressCopy?: () => void;
  style?: StyleProp<ViewStyle>;
  testIDPrefix?: string;
}

const styles = (colors: Palette) => ({
  head: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 8 },
  title_text: { flex: 1, fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  off_text: { color: colors.secondaryText },
  switch: { height: 44, justifyContent: 'center' },
  hours: { flexDirection: 'row', gap: 16, marginTop: 4, marginBottom: 8 },
  hour: { flex: 1 },
});

/** From one hour to another, on a day that may be free. */
class ScheduleInputComponent extends BaseComponent<ScheduleInputProps> implements Field {
  private start = React.createRef<InstanceType<typeof HourField>>();
  private end = React.createRef<InstanceType<typeof HourField>>();

  focus() {
    // Does nothing while the range is off, since there is no field then.
    this.start.current?.focus();
  }

  /** Both are asked, so that each marks itself. */
  isValid() {
    // `map` asks both fields before `every` looks at the answers; joining the calls with `&&`
    // would leave the end unmarked when the start is wrong. A field that is not drawn counts as
    // valid, so a free day does not hold up a form.
    return [this.start, this.end].map(({ current }) => current?.isValid() ?? true).every(Boolean);
  }

  private tell(change: { startHour?: string; endHour?: string; active?: boolean }) {
    // The change is spread last and so wins over the props. With 09:00 to 17:00, a change of the
    // end to 18:00 reports 09:00, 18:00 and true. Switching off reports false with the same hours,
    // so they are there again when it is switched on.
    const { startHour, endHour, active = true } = { ...this.props, ...change };
    // A missing hour goes out as an empty string, because the owner's handler takes strings and
    // not null.
    this.props.onChange?.(startHour ?? '', endHour ?? '', active);
  }

  renderHead() {
    // The copy button goes away while the range is off. The switch stays, being the way to turn it
    // on again, and takes the title as its label for screen readers.
    const { title = '', active = true, optional, onPressCopy, testIDPrefix } = this.props;
    return (
      <View style={this.styles.head}>
        <Text style={[this.styles.title_text, !active && this.styles.off_text]}>{title}</Text>
        {onPressCopy && active && (
          <IconButton
            icon="content-copy"
            label={`${texts.schedule_copy}: ${title}`}
            size={20}
            accent
            onPress={onPressCopy}
            testID={testIDPrefix && `${testIDPrefix}-copy`}
          />
        )}
        {optional && (
          <Touchable
            style={this.styles.switch}
            role="switch"
            aria-checked={active}
            accessibilityLabel={title}
            onPress={() => this.tell({ active: !active })}
            testID={testIDPrefix && `${testIDPrefix}-active`}
          >
            <Toggle active={active} colors={this.colors} lite={isLiteFocus()} />
          </Touchable>
        )}
      </View>
    );
  }

  override render() {
    // The head is left out when there is no title, switch or copy button, so that bare hours have
    // no empty row above them. Leaving out `active` means on, here as in `tell` and the head.
    const { startHour, endHour, title, active = true, optional, onPressCopy, style, testIDPrefix } = this.props;
    return (
      <View style={style}>
        {(title || optional || onPressCopy) && this.renderHead()}
        {active && (
          <View style={this.styles.hours}>
            <HourField
              ref={this.start}
              hour={startHour}
              onChange={hour => this.tell({ startHour: hour })}
              label={texts.word_from}
              required
              style={this.styles.hour}
              testID={testIDPrefix && `${testIDPrefix}-start`}
            />
            <HourField
              ref={this.end}
              hour={endHour}
              onChange={hour => this.tell({ endHour: hour })}
              marker="pm"
              label={texts.word_to}
              required
              style={this.styles.hour}
              testID={testIDPrefix && `${testIDPrefix}-end`}
            />
          </View>
        )}
      </View>
    );
  }
}

export default withAppearance(ScheduleInputComponent, styles);
