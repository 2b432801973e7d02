import { formatDate24Hour } from '@/foundation/format/dates';
import { momentInShop, shownInShop } from '@/foundation/format/shopDays';
import type { Range } from '@/ui/controls/DateRange';

/** By the clocks of the shop. */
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
  return momentInShop(moment);
};

/** The last minute counts to its end. */
export const momentsOf = ({ from, to }: RangeDraft): Range => ({ from: at(from, 0, 0), to: at(to, 59, 999) });

const shown = (moment: Date): Moment => {
  const day = shownInShop(moment);
  return { day, hour: formatDate24Hour(day) };
};

export const draftOf = ({ from, to }: Range): RangeDraft => ({ from: shown(from), to: shown(to) });
