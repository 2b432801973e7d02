import { hourText } from '../format/clock';
import { nameFromWeekdaysBitwise } from '../format/weekdays';
import { textsOf } from '../texts/Localization';
import { validity } from '../texts/validity';

const texts = textsOf(validity);

interface Week {
  days: number | null;
  dayStartHour: string | null;
  dayEndHour: string | null;
}

export const describeDays = (days: number | null) =>
  days && nameFromWeekdaysBitwise(days).length < 7
    ? nameFromWeekdaysBitwise(days).join(', ')
    : texts.validity_every_day;

const showHour = (text: string) => {
  const [hours, minutes] = text.split(':').map(Number);
  return hourText(hours, minutes);
};

/** "12:00 – 15:00", by the clock that people here read; nothing for the whole day. */
export const describeHours = ({ dayStartHour, dayEndHour }: Omit<Week, 'days'>) =>
  dayStartHour && dayEndHour ? `${showHour(dayStartHour)} – ${showHour(dayEndHour)}` : '';

/** "Monday, Tuesday · 12:00 – 15:00" */
export const describeWeek = (week: Week) => [describeDays(week.days), describeHours(week)].filter(Boolean).join(' · ');
