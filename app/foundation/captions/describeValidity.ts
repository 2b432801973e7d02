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

/** "Monday, Tuesday · 12:00 – 15:00" */
export const describeWeek = ({ days, dayStartHour, dayEndHour }: Week) =>
  [describeDays(days), dayStartHour && dayEndHour && `${dayStartHour} – ${dayEndHour}`].filter(Boolean).join(' · ');
