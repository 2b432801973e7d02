import { DeepLink } from './DeepLink';

/**
 * It contains `orders/quicklook/1` too, so the first row also proves that partner links are
 * recognised before order links.
 */
const partner = 'tandrel://link-wow?v=1&partner=tandrel&code=orders/quicklook/1&api=https://bank.example';
const everything = ['main', 'dizizov_connection', 'order_quick_look'];

beforeEach(() => jest.spyOn(console, 'log').mockImplementation());

it.each<[string, string[], object | null]>([
  [partner, everything, { name: 'dizizov_connection', params: { wowLink: partner } }],
  [partner, ['welcome'], null],
  ['tandrel://link-wow?code=1', everything, null],
  [
    'https://a.example/orders/quicklook/abc?x=1',
    everything,
    { name: 'order_quick_look', params: { orderCode: 'abc?x=1' } },
  ],
  ['https://a.example/o/abc', everything, { name: 'order_quick_look', params: { orderCode: 'abc' } }],
  ['https://a.example/orders/quicklook/', everything, null],
  ['https://a.example/about', everything, null],
])('the link %s among %j opens %j', async (link, routeNames, opened) => {
  const payloads: unknown[] = [];
  // An action arrives as a function of the state, so it is run here to get at its payload.
  const dispatch = (way: (state: object) => { payload: unknown }) => payloads.push(way({ routeNames }).payload);
  await DeepLink.handleLinkAndNavigate({ dispatch, getRootState: () => ({ routeNames }) } as never, link);
  expect(payloads).toEqual(opened ? [expect.objectContaining(opened)] : []);
  expect(jest.mocked(console.log).mock.calls.join()).not.toMatch(/abc|bank\.example/);
});
