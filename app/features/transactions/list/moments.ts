import type { Range } from '@/ui/controls/DateRange';

interface Moment {
  day: Date;
  /** On the 24-hour clock, as it is typed. */
  hour: string;
}

/** A period while people change it. */
export interface RangeDraft {
  from: Moment;
  to: Moment;
}

const at = ({ day, hour }: Moment, second: number, millisecond: number) => {
  const [hours, minutes] = hour.split(':').map(Number);
  const moment = new Date(day);
  moment.setHours(hours, minutes, second, millisecond);
  return moment;
};

/** The last minute counts to its end. */
export const momentsOf = ({ from, to }: RangeDraft): Range => ({ from: at(from, 0, 0), to: at(to, 59, 999) });

const hourOf = (date: Date) =>
  [date.getHours(), date.getMinutes()].map(part => String(part).padStart(2, '0')).join(':');

export const draftOf = ({ from, to }: Range): RangeDraft => ({
  from: { day: from, hour: hourOf(from) },
  to: { day: to, hour: hourOf(to) },
});
