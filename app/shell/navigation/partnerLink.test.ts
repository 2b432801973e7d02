/*
 * Checks that an address and a QR text yield the same cleaned link, or null when any part is
 * unfit.
 */
import { parseWowDeepLink, parseWowQr } from './partnerLink';

const whole = { v: '1', partner: 'tandrel', code: 'a b', api: 'https://bank.example/x?y=1' };
const fields = 'v=1&partner=tandrel&api=https%3A%2F%2Fbank.example%2Fx%3Fy%3D1';

// Of a repeated field the last one counts, so code=old loses. %E4 alone is broken UTF-8: decoding
// throws, which ends in null.
it.each<[string, object | null]>([
  [`tandrel://link-wow?${fields}&code=%20a%20b%20`, whole],
  [`tandrel://link-wow?code=old&${fields}&code=a%20b`, whole],
  [`tandrel://link-wow?${fields}&code=a+b`, { ...whole, code: 'a+b' }],
  [`tandrel://link-wow?${fields}&code=%20`, null],
  [`tandrel://link-wow?${fields}&code=%E4`, null],
  [`tandrel://link-wow?${fields}&code=a&api=ftp://bank.example`, null],
  [`tandrel://link-wows?${fields}&code=a`, null],
  [` tandrel://link-wow?${fields}&code=a`, null],
  ['tandrel://link-wow', null],
])('the address %s', (link, read) => expect(parseWowDeepLink(link)).toEqual(read));

// Version 1 may be a number and comes back as '1'; extra fields are dropped.
it.each<[unknown, object | null]>([
  [{ ...whole, v: 1, more: true }, whole],
  [{ ...whole, v: 2 }, null],
  [{ ...whole, partner: 'Tandrel' }, null],
  [{ ...whole, code: 7 }, null],
  [[whole], null],
  [null, null],
  ['tandrel://link-wow', null],
])('the code %j', (code, read) => expect(parseWowQr(JSON.stringify(code))).toEqual(read));
