/*
 * Sets up the restaurant's evening: three spaces that can be reserved, with tonight's bookings in
 * them, and one ticketed event with what has been sold. The weekly hours are built once, as a
 * start and an end key for each entry of `WEEK_DAYS`, and the three spaces share that one object,
 * so a change to it reaches them all. The end, 02:00, is smaller than the start, 17:00, because
 * the evening runs past midnight. Guests are given by full name, spelled as in the shop's customer
 * list.
 */
import { WEEK_DAYS } from '@/models/schedules/WeeklyHours';
import type { Occasion, Space } from '../Shop';

/** The kitchen closes at ten, the bar at two in the morning. */
const late = Object.fromEntries(
  WEEK_DAYS.flatMap(day => [
    [`${day}Start`, '17:00'],
    [`${day}End`, '02:00'],
  ]),
);

/**
 * Tonight's parties keep to the rules beside them: 10 and 8 guests lie between the 6 and 14 of the
 * first room, and its 18:00 booking of 150 minutes ends at 20:30, before the next at 21:30. Check
 * size, slot and overlap again when you change a time or a duration.
 */
export const spaces: Space[] = [
  {
    name: 'Fireplace Room',
    capacity: 14,
    rules: {
      isDefault: true,
      description: 'A room of its own, with a door that closes',
      schedule: late,
      defaultDurationMinutes: 150,
      slotIntervalMinutes: 30,
      minPartySize: 6,
      ...{ depositRequired: true, depositAmount: 20, depositPercent: 50 },
    },
    tonight: {
      'Gordon Yates': ['18:00', 10, 'A cake at nine, and no candles'],
      'Alma Rivers': ['21:30', 8],
    },
  },
  {
    name: 'Long Table',
    capacity: 8,
    rules: { schedule: late, defaultDurationMinutes: 120, slotIntervalMinutes: 30, minPartySize: 4 },
    tonight: { 'Hugh Pembroke': ['19:00', 7, 'Two are vegetarians'], 'Nina Castell': ['21:30', 6] },
  },
  {
    name: 'Chef’s Counter',
    capacity: 4,
    rules: {
      description: 'Four stools with a view of the stove',
      schedule: late,
      defaultDurationMinutes: 90,
      slotIntervalMinutes: 15,
      requireStaffConfirm: true,
    },
    tonight: { 'Dev Malhotra': ['18:30', 2], 'Sylvia Marsh': ['20:30', 3, 'Shellfish allergy'] },
  },
];

/**
 * The three ticket quantities, 20, 60 and 40, add up to the capacity of 120. Front Row sales come
 * to 4 + 4 + 4 + 4 + 3 = 19 of 20, and none of these orders exceeds its `maxPerOrder` of 4.
 */
export const events: Occasion[] = [
  {
    name: 'Jazz & Oysters',
    description: 'The Lowcountry Trio plays by the creek, and the oysters are from this morning.',
    cover: 'saltmarsh/jazz.webp',
    capacity: 120,
    sessions: [
      ['19:30', '21:30'],
      ['22:00', '23:55'],
    ],
    tickets: [
      { name: 'Front Row', price: 45, quantityAvailable: 20, maxPerOrder: 4, description: 'With half a dozen oysters' },
      { name: 'Table Seat', price: 28, quantityAvailable: 60 },
      { name: 'At the Bar', price: 15, quantityAvailable: 40 },
    ],
    tax: 'Meals tax',
    sold: {
      'Grace Whitcomb': ['Front Row', 4, 0],
      'Daniel Okonkwo': ['Front Row', 4, 0],
      'Maria Sandoval': ['Front Row', 4, 1],
      'Peter Lindgren': ['Front Row', 4, 1],
      'Joan Abernathy': ['Front Row', 3, 0],
      'Victor Chaves': ['Table Seat', 6, 0],
      'Ruth Feldman': ['Table Seat', 2, 1],
      'Samir Haddad': ['At the Bar', 3, 1],
    },
  },
];
