import { getTimeZone, sameTimeIn, shownIn, wholeDayIn } from '@/foundation/format/clock';
import { session } from '@/foundation/session';
import type { Range } from '@/ui/controls/DateRange';

// Whoever is away looks at the days of her shop, whose clocks may show another time than those of her device.

const zoneOfShop = () => session().getBusiness()?.timezone ?? getTimeZone();

const change =
  (read: (zone: string, moment: Date) => Date) =>
  ({ from, to }: Range): Range => {
    const zone = zoneOfShop();
    return zone === getTimeZone() ? { from, to } : { from: read(zone, from), to: read(zone, to) };
  };

/** When the days that somebody has chosen here begin and end in the shop. */
export const daysInShop = change(sameTimeIn);

/** The reverse: days as they are chosen here, of moments in the shop. */
export const daysFromShop = change(shownIn);

/** When the day that it is in the shop begins and ends. */
export const todayInShop = (): Range => wholeDayIn(zoneOfShop());
