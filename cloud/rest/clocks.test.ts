/*
 * Checks in which order a shop's time zone is found, its own hours before its country, by changing
 * schedules and addresses and asking timeZoneOf again.
 */
import { timeZoneOf } from './clocks';
import { openTestRest } from './testing';

test('a shop lives by the clocks of its own hours, never by a colleague’s, and before it has any by those of its country', async () => {
  const { records, owner, cafe, member } = await openTestRest();
  const [hours] = records.list('schedules', owner);
  // Hours with a userId are passed over for a business, so Tokyo must not come up below.
  records.update(hours, { userId: member('Aisha').id, timezone: 'Asia/Tokyo' });
  const settle = (isoCode2: string) => {
    const address = { ...cafe.businessDetail.address, country: { isoCode2 } };
    records.update(cafe, { businessDetail: { ...cafe.businessDetail, address } });
    return timeZoneOf(records, owner);
  };
  // 'do' is missing from MOST and takes its first listed zone, 'es' has Madrid there; a machine's
  // own zone within the country would win over both.
  expect(['do', 'es'].map(settle)).toEqual(['America/Santo_Domingo', 'Europe/Madrid']);
  records.insert('schedules', owner, { userId: null, timezone: 'Atlantic/Canary' });
  expect(timeZoneOf(records, owner)).toBe('Atlantic/Canary');
});

test('a shop stands in a country that there is, whatever its address says', async () => {
  const { ask, records, owner, member } = await openTestRest();
  // Shop hours with a zone would answer before the address is looked at.
  for (const { id } of records.list('schedules', owner)) records.remove(id);
  const known = timeZoneOf(records, owner);
  const address = { firstLine: 'Main Street 1', country: { isoCode2: 'nowhere' } };
  await ask(member('Elena'), 'PUT', `v1/${owner}/profile/address`, address);
  expect(timeZoneOf(records, owner)).toBe(known);
});
