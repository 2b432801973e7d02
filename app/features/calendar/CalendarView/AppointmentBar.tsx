/*
 * Draws the row of actions under the calendar from its props alone and keeps no state. Its three
 * parts appear independently of each other: adding when onAdd is given, the next appointment when
 * total is above zero, and the full screen when onExpand is given. The parent hides a part by
 * leaving out its callback or by passing a total of 0.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { calendar } from '@/foundation/texts/calendar';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import IconButton from '@/ui/controls/IconButton';
import { Touchable } from '@/ui/controls/Touchable';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';

const texts = textsOf(calendar);

interface AppointmentBarProps {
  /** So many appointments are in view. */
  total: number;
  /** That of the highlighted one, from 0. */
  place: number;
  /** The calendar has the whole screen. */
  expanded: boolean;
  /** Absent where nobody may add one. */
  onAdd?: () => void;
  /**
   * Required even with a total of 0, though the button that calls it is not drawn then.
   */
  onNext: () => void;
  /**
   * Absent where the view cannot be enlarged; the button is left out then.
   */
  onExpand?: () => void;
}

/**
 * The buttons keep to the right end. The add button grows into the free room up to a width of 400,
 * and its text may shrink so that a long translation does not push the others out. A radius of 22
 * is half the height of 44, which makes the ends round.
 */
const styles = (colors: Palette) => ({
  bar: {
    minHeight: 60,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 8,
    paddingLeft: 24,
    paddingRight: 12,
    backgroundColor: colors.secondaryContent,
    borderTopWidth: 1,
    borderTopColor: colors.borderContent,
  },
  add: {
    flex: 1,
    maxWidth: 400,
    height: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    paddingHorizontal: 8,
    backgroundColor: colors.primaryAccent,
    borderRadius: 22,
  },
  add_text: { flexShrink: 1, fontFamily: FontFamily.bold, fontSize: 16, color: colors.textOnDark },
  next: {
    height: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 16,
    backgroundColor: colors.primaryContent,
    borderRadius: 22,
  },
  next_text: { fontFamily: FontFamily.medium, fontSize: 15, color: colors.secondaryAccent },
});

/** Below the calendar: a new appointment, the next one, and more room. */
class AppointmentBar extends BasePureComponent<AppointmentBarProps> {
  override render() {
    // The place counts from 0 and people count from 1: place 0 of a total of 5 fills the text with
    // index 1 and total 5.
    const { total, place, expanded, onAdd, onNext, onExpand } = this.props;
    return (
      <View style={this.styles.bar}>
        {onAdd && (
          <Touchable style={this.styles.add} activeOpacity={0.8} onPress={onAdd} testID="calendar-view-add-order">
            <Icon name="plus" color={this.colors.textOnDark} />
            <FitText style={this.styles.add_text}>{texts.calendar_add_appointment}</FitText>
          </Touchable>
        )}
        {total > 0 && (
          <Touchable
            style={this.styles.next}
            activeOpacity={0.8}
            accessibilityHint={texts.calendar_next_appointment}
            onPress={onNext}
            testID="calendar-view-next-appointment"
          >
            <Text style={this.styles.next_text} numberOfLines={1}>
              {fillText(texts.calendar_appointment_of, { index: place + 1, total })}
            </Text>
            <Icon name="chevron-down" size={20} color={this.colors.secondaryAccent} />
          </Touchable>
        )}
        {onExpand && (
          <IconButton
            icon={expanded ? 'fullscreen-exit' : 'fullscreen'}
            label={expanded ? texts.calendar_focus_end : texts.calendar_focus}
            accent
            onPress={onExpand}
            testID="calendar-view-day-focus"
          />
        )}
      </View>
    );
  }
}

export default withAppearance(AppointmentBar, styles);
