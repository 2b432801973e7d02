/*
 * Checks how reservation statuses and sources are captioned, above all for values that have no
 * row: they show their own name, or a dash when there is none.
 */
import { darkColors } from '../palette';
import { textsOf } from '../texts/Localization';
import { reservations } from '../texts/reservations';
import {
  getEventReservationStatusAttributes,
  getReservationStatusAttributes,
  reservationSourceLabel,
} from './reservationAttributes';

const texts = textsOf(reservations);

test('a reservation is cancelled in both spellings, and shows what only a newer server knows', () => {
  const cancelled = { text: texts.reservations_status_cancelled, icon: 'close' };
  const unknown = { icon: 'help-circle-outline', color: darkColors.aux07, textColor: darkColors.textOnDark };
  // toMatchObject compares only the fields listed, so the color of a cancelled reservation is not
  // checked here.
  expect(['cancelled', 'canceled', 'seated', '', null].map(getReservationStatusAttributes)).toMatchObject([
    cancelled,
    cancelled,
    { text: 'seated', ...unknown },
    { text: '—', ...unknown },
    { text: '—', ...unknown },
  ]);
  expect(['walk-in', 'email', null].map(reservationSourceLabel)).toEqual([
    texts.reservations_source_walk_in,
    'email',
    '—',
  ]);
  // A missing ticket status falls back to the pending clock, not to a question mark.
  expect(['canceled', undefined].map(getEventReservationStatusAttributes)).toMatchObject([
    { icon: 'close' },
    { icon: 'clock-outline' },
  ]);
});
