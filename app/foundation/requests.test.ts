/*
 * Pins down which values survive on their way to the server and which user id a session token
 * yields.
 */
import { buildQueryString, cleanse, getUserIdFromToken } from './requests';

test('a query reaches the server as it was, without the fields that have no value', () => {
  const at = new Date();
  const query = buildQueryString({
    search: 'tea & café',
    warehouseId: undefined,
    open: false,
    ids: [1, 2],
    at,
  });
  // `URLSearchParams` splits and decodes again, so an unescaped `&` in the search would show up
  // here as a further field.
  expect(Object.fromEntries(new URLSearchParams(query))).toEqual({
    search: 'tea & café',
    open: 'false',
    ids: '1,2',
    at: at.toISOString(),
  });
  expect(buildQueryString({ warehouseId: undefined })).toBe('');
});

test('cleanses a record of what has no value, and leaves dates and lists alone', () => {
  const at = new Date();
  // `detail` goes from the inside out: `city` is null, which empties `address`, which empties
  // `detail`. `owner` keeps its 0 and stays.
  const record = {
    at,
    ids: [],
    name: '',
    note: null,
    detail: { address: { city: null } },
    owner: { id: 0, name: undefined },
  };
  cleanse(record);
  expect(record).toEqual({ at, ids: [], name: '', owner: { id: 0 } });
  // `toEqual` would accept an equal copy; this asks for the same object.
  expect(record.at).toBe(at);
});

test('reads whose a session token is', () => {
  const token = (claims: object) => `x.${Buffer.from(JSON.stringify(claims)).toString('base64url')}.y`;
  expect(getUserIdFromToken(token({ sub: '57', name: 'Ñandú?>' }))).toBe(57);
  // Claims without `sub` give NaN, which becomes null; the other two have no second part, so the
  // reader throws and catches.
  for (const wrong of [token({}), 'nonsense', null]) expect(getUserIdFromToken(wrong)).toBeNull();
});
