/*
 * Checks the business models and the team models beside them: names by language, what is left out
 * of serialized text, flags, permissions, commissions and shifts. Cases fill a model through
 * `deserialize` and look at what its methods make of it, mostly where data is absent or at a
 * limit.
 */
import { themeColors } from '@/foundation/palette';
import { texts } from '@/foundation/texts/Localization';
import { BusinessRole } from '../team/BusinessRole';
import { Commission } from '../team/Commission';
import { Shift, ShiftScheduleType } from '../team/Shift';
import { Business } from './Business';
import { BusinessCategory } from './BusinessCategory';
import { RevenueCenter } from './RevenueCenter';

it('names and colours a category for the reader', () => {
  const category = new BusinessCategory().deserialize({ nameEs: 'Peluquería', nameEn: 'Hairdresser', color: 'aa00bb' });
  expect([category.getName(), category.getColor()]).toEqual(['Hairdresser', '#aa00bb']);
  texts.setLanguage('es');
  expect(category.getName()).toBe('Peluquería');
  // The language is shared by everything that reads `texts`, so it is set back for the tests that
  // follow.
  texts.setLanguage('en');
  expect(new BusinessCategory().getColor()).toBe(themeColors.primaryContent);
});

it('never writes down the full numbers of its bank account', () => {
  const bankAccount = { last4: '6789', bankAccountDetails: { accountNumber: '000123456789' } };
  // The account lies two levels down, so this also shows that its own `toJSON` is applied when the
  // whole business is written as text.
  const text = new Business().deserialize({ businessDetail: { bankAccount } }).getSerialized().payload;
  expect(text).toContain('6789');
  expect(text).not.toContain('000123456789');
});

// Only true and 1 mean archived. The text "1" reads as false, while an absent value stays null and
// is not taken for false.
it.each([
  [true, true],
  [1, true],
  [0, false],
  ['1', false],
  [null, null],
  [undefined, null],
])('reads archived %p as %p', (archived, expected) => {
  expect(new RevenueCenter().deserialize({ archived }).archived).toBe(expected);
});

it('reads the permissions of a role that has none', () => {
  expect(new BusinessRole().getPermissionIds()).toEqual([]);
  expect(new BusinessRole().deserialize({ rolePermissions: null }).getPermissionIds()).toEqual([]);
});

// A rule with both an item and a category answers no to all three questions.
it.each([
  [null, null, [true, false, false]],
  [1, null, [false, true, false]],
  [null, 2, [false, false, true]],
  [1, 2, [false, false, false]],
])('applies a commission with item %p and category %p', (itemId, itemCategoryId, expected) => {
  const rule = new Commission().deserialize({ itemId, itemCategoryId });
  expect([rule.isApplicableToAll(), rule.isApplicableToItem(), rule.isApplicableToItemCategory()]).toEqual(expected);
});

it('clears the days of a shift that are off', () => {
  const shift = new Shift().deserialize({ satStart: '08:00', satEnd: '12:00' });
  const row = (active: boolean) => ({ startHour: '09:00', endHour: '17:00', active });
  // Rows run from Monday to Sunday. The last two are off, so Saturday loses the hours it had,
  // although its row carries 09:00 to 17:00.
  shift.loadFromScheduleTimes([1, 2, 3, 4, 5, 6, 7].map(day => row(day < 6)));
  expect(shift).toMatchObject({ monStart: '09:00', friEnd: '17:00', satStart: null, satEnd: null, sunStart: null });
});

// Months count from 0, so 4 is May, and 6 May 2024 is a Monday. The start of an entry is included
// and its end is not: 12:00 and 06:00 find nothing. An entry past midnight belongs to the day it
// starts, so Monday's 22:00 reaches Tuesday 05:59 but does not cover Monday before dawn.
it.each([
  ['Monday 08:00', new Date(2024, 4, 6, 8), ['08:00']],
  ['Monday noon', new Date(2024, 4, 6, 12), []],
  ['Monday night', new Date(2024, 4, 6, 23, 30), ['22:00']],
  ['the night after', new Date(2024, 4, 7, 5, 59), ['22:00']],
  ['the morning after', new Date(2024, 4, 7, 6), []],
  ['the next Monday before dawn', new Date(2024, 4, 13, 3), []],
])('finds the rotating entries of %s', (_, moment, starts) => {
  const entries = [
    { start: '08:00', end: '12:00' },
    { start: '22:00', end: '06:00' },
  ];
  const shift = new Shift().deserialize({
    scheduleType: ShiftScheduleType.ROTATING,
    scheduleEntries: { mon: entries },
  });
  expect(shift.getInRangeEntries(moment).map(({ start }) => start)).toEqual(starts);
});
