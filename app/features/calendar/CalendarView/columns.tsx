import { dayDifference, localizedFormat } from '@/foundation/format/dates';
import { capitalize } from '@/foundation/format/names';
import { calendar } from '@/foundation/texts/calendar';
import { textsOf } from '@/foundation/texts/Localization';
import type { User } from '@/models/accounts/User';
import type { Service } from '@/models/orders/Service';
import type { TitledColumn } from '../HourGrid/HourGrid';
import ColumnTitle from './ColumnTitle';

const texts = textsOf(calendar);

/** So many professionals can be told apart side by side in one day of a week. */
const MOST_LANES = 4;

const serves =
  (team: readonly User[]) =>
  ({ professionalUserId }: Service) =>
    team.some(({ id }) => id === professionalUserId);

/** A column for each day. A small team has a lane for each of its professionals in it. */
export function weekColumns(
  days: readonly Date[],
  today: Date,
  chosen: Date,
  team: User[],
  services: readonly Service[],
  onPressDay: (day: Date) => void,
): TitledColumn[] {
  const hasLanes = team.length > 0 && team.length <= MOST_LANES && services.every(serves(team));
  const lanes = hasLanes ? team : undefined;
  const ids = lanes?.map(({ id }) => id);
  return days.map(date => ({
    key: `${date.getTime()}`,
    date,
    userId: null,
    lanes: ids,
    saysWho: team.length > 0 && !hasLanes,
    title: (
      <ColumnTitle
        title={capitalize(localizedFormat(date, 'EEE d')) ?? ''}
        lanes={lanes}
        today={+date === +today}
        selected={dayDifference(date, chosen) === 0}
        onPress={() => onPressDay(date)}
        testID="calendar-view-day-title"
      />
    ),
  }));
}

/** A column for each of the team, and one for appointments with nobody of it; without a team, the day alone. */
export function dayColumns(
  date: Date,
  team: readonly User[] | null,
  services: readonly Service[],
  onPressPerson: (user: User) => void,
): TitledColumn[] {
  if (!team) return [{ key: 'day', date, userId: null }];
  const columns: TitledColumn[] = team.map(user => ({
    key: `${user.id}`,
    date,
    userId: user.id,
    title: (
      <ColumnTitle
        title={user.firstName ?? user.getFullName()}
        user={user}
        onPress={() => onPressPerson(user)}
        testID="calendar-view-person"
      />
    ),
  }));
  if (!services.every(serves(team)))
    columns.push({ key: 'others', date, userId: null, title: <ColumnTitle title={texts.calendar_others} /> });
  return columns;
}
