import { getDateFromDateAndString } from '@/foundation/format/dateFields';
import { endOfDay, formatDate24Hour, startOfDay } from '@/foundation/format/dates';
import { inShop, momentInShop, todayInShop } from '@/foundation/format/shopDays';
import { textsOf } from '@/foundation/texts/Localization';
import { schedule } from '@/foundation/texts/schedule';
import { type ScheduleAdjustment, ScheduleFrequency } from '@/models/schedules/ScheduleAdjustment';

const texts = textsOf(schedule);

const { DAILY, WEEKLY, MONTHLY, YEARLY, NONE } = ScheduleFrequency;
export const frequencies = () => [
  { value: DAILY, title: texts.schedule_daily },
  { value: WEEKLY, title: texts.schedule_weekly },
  { value: MONTHLY, title: texts.schedule_monthly },
  { value: YEARLY, title: texts.schedule_yearly },
];
export const frequencyText = (frequency: ScheduleFrequency | null) =>
  frequencies().find(({ value }) => value === frequency)?.title ?? '';

type Dated = Pick<ScheduleAdjustment, 'startAt' | 'endAt'>;
const isMidnight = (date: Date) => +date === +startOfDay(date);

/** By the clocks of the shop. */
export const datesOf = ({ startAt, endAt }: Dated) => ({
  startAt: inShop(startAt),
  endAt: inShop(endAt),
});

/** The first and the last day of a holiday; null for hours of one day. */
export function wholeDaysOf(adjustment: Dated) {
  const { startAt, endAt } = datesOf(adjustment);
  if (!startAt || !endAt || !isMidnight(startAt) || !isMidnight(endAt) || endAt <= startAt) return null;
  return { first: startAt, last: startOfDay(endAt, -1) };
}

/** An adjustment as people write it down. */
export interface AdjustmentForm {
  date: Date | null;
  wholeDays: boolean;
  /** Of whole days that happen once. */
  lastDate: Date | null;
  startHour: string;
  endHour: string;
  allowFrequency: boolean;
  frequency: ScheduleFrequency | null;
  /** It never ends. */
  allowFinalization: boolean;
  finalizationDate: Date | null;
}

export function readAdjustment(adjustment: ScheduleAdjustment): AdjustmentForm {
  const { finalizeAt, frequency } = adjustment;
  const { startAt, endAt } = datesOf(adjustment);
  const days = wholeDaysOf(adjustment);
  const isNew = adjustment.id === null;
  return {
    date: startAt && startOfDay(startAt),
    wholeDays: days !== null,
    lastDate: days?.last ?? (startAt && startOfDay(startAt)),
    startHour: days ? '09:00' : formatDate24Hour(startAt),
    endHour: days ? '18:00' : formatDate24Hour(endAt),
    allowFrequency: adjustment.isRepeated(),
    frequency: adjustment.isRepeated() ? frequency : null,
    // What begins with an end of today would never come again.
    allowFinalization: isNew || !finalizeAt,
    finalizationDate: isNew ? null : inShop(finalizeAt),
  };
}

/** The same as the server keeps it. Whole days reach to the midnight after the last one. */
export function writeAdjustment(form: AdjustmentForm) {
  const { date, wholeDays, lastDate, startHour, endHour, allowFrequency, frequency } = form;
  const day = date ?? todayInShop();
  const last = !allowFrequency && lastDate && lastDate > day ? lastDate : day;
  return {
    startAt: momentInShop(wholeDays ? startOfDay(day) : getDateFromDateAndString(day, startHour)),
    endAt: momentInShop(wholeDays ? startOfDay(last, 1) : getDateFromDateAndString(day, endHour)),
    frequency: allowFrequency ? (frequency ?? NONE) : NONE,
    finalizeAt: form.allowFinalization || !form.finalizationDate ? null : momentInShop(endOfDay(form.finalizationDate)),
  };
}
