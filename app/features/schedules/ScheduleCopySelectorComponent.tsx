/*
 * Asks to which other days the hours of one day should be copied, and answers with the days
 * picked. Whoever opens the sheet passes the day and its hours as text; the picks gather in the
 * state until the button hands them over. It writes no hours itself, so applying them is left to
 * the receiver of the answer.
 */
import { ScrollView, Text } from 'react-native';
import { getDayOfWeekByIndex } from '@/foundation/format/dates';
import { capitalize } from '@/foundation/format/names';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { schedule } from '@/foundation/texts/schedule';
import { WEEK_DAYS } from '@/models/schedules/WeeklyHours';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';

const texts = textsOf(schedule);

export type WeekDay = (typeof WEEK_DAYS)[number];

interface Copied {
  day: WeekDay;
  /**
   * Shown as it is and never parsed.
   */
  hours: string;
}

const styles = (colors: Palette) => ({
  title: { paddingHorizontal: 24, fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  hours: {
    paddingHorizontal: 24,
    paddingVertical: 4,
    fontFamily: FontFamily.regular,
    fontSize: 16,
    color: colors.secondaryText,
  },
  row: { paddingHorizontal: 24 },
  button: { marginHorizontal: 24, marginVertical: 16 },
});

/**
 * Shifts the position by one and wraps around: the first entry of WEEK_DAYS asks for index 1, and
 * the seventh, at position 6, for (6 + 1) % 7 = 0.
 */
export const dayName = (day: WeekDay) => capitalize(getDayOfWeekByIndex((WEEK_DAYS.indexOf(day) + 1) % 7)) ?? '';

/** Gives the hours of one day to others. */
class ScheduleCopySelectorComponent extends AnswerSheet<object, Copied, WeekDay[], { days: WeekDay[] }> {
  override state = { days: [] as WeekDay[] };

  /**
   * Clears the picks of an earlier opening, which might even include the day that is now the
   * source.
   */
  protected override opened() {
    this.setState({ days: [] });
  }

  protected override look() {
    return { snapPoints: ['75%' as const], label: texts.schedule_copy, testID: 'schedule-copy' };
  }

  /**
   * Days are kept in the order of picking: Friday and then Monday gives fri, mon.
   */
  private change(day: WeekDay, active: boolean) {
    this.setState(({ days }) => ({ days: active ? [...days, day] : days.filter(one => one !== day) }));
  }

  /**
   * The source day is left out, as copying it onto itself would change nothing. The button stays
   * disabled until a day is picked, so an answer from it is never an empty list.
   */
  protected override content({ day: from, hours }: Copied) {
    const { days } = this.state;
    return (
      <ScrollView>
        <Text style={this.styles.title} accessibilityRole="header">
          {texts.schedule_copy_to}
        </Text>
        <Text style={this.styles.hours}>{hours}</Text>
        {WEEK_DAYS.filter(day => day !== from).map(day => (
          <SwitchRowComponent
            key={day}
            title={dayName(day)}
            active={days.includes(day)}
            onChange={active => this.change(day, active)}
            useChecks
            style={this.styles.row}
            testID={`schedule-copy-${day}`}
          />
        ))}
        <ButtonComponent
          title={texts.schedule_copy}
          disabled={!days.length}
          onPress={() => this.answer(days)}
          style={this.styles.button}
          testID="schedule-copy-confirm"
        />
      </ScrollView>
    );
  }
}

export default withAppearance(ScheduleCopySelectorComponent, styles);
