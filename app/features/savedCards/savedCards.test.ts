/*
 * Checks the helpers around the card page: which fields a checkout hands it, how its address is
 * built and its token masked, and when a card counts as expired. They are called directly with
 * plain values, so no screen is rendered and no server is asked.
 */
import type { CheckoutCard } from '@/api/savedCards';
import { lightColors } from '@/foundation/palette';
import { PaymentMethod } from '@/models/payments/PaymentMethod';
import { expiryOf, isExpired } from '../payments/describeCard';
import { godaddyCollectFields } from './checkoutCard';
import { buildCollectUrl, type CollectRequest, withoutToken } from './PaymentWebViewComponent/collectUrl';

/**
 * The base of the cases below, each of which spreads it and changes one field. The spaces around
 * the name are deliberate: the last case expects 'Harbor' without them.
 */
const godaddy = {
  onlineCardProcessor: 'godaddy',
  onlineCardMerchantId: 7,
  onlineCardMerchantMid: 'M7',
  merchantName: ' Harbor ',
} as CheckoutCard;

test.each([
  ['another processor', { ...godaddy, onlineCardProcessor: 'tsys' }, {}],
  ['no number of the merchant', { ...godaddy, onlineCardMerchantMid: '' }, {}],
  ['a form of our own', { ...godaddy, onlineCardForm: 'tandrel' }, { collectZip: true }],
  [
    'the form of the processor',
    { ...godaddy, onlineCardForm: 'poynt-collect' },
    { godaddyMid: 'M7', merchantName: 'Harbor', merchantWebsite: '', merchantPhone: '' },
  ],
])('with %s the card page is told what it needs', (_, checkout, fields) => {
  expect(godaddyCollectFields(checkout as CheckoutCard)).toEqual(fields);
});

const look = { language: 'en', theme: 'light', colors: { ...lightColors, primaryBackground: '#1f1f1f' } };
const addressFor = (request: CollectRequest) => buildCollectUrl('a b', 'card', request, look);

// The token 'a b' has to arrive encoded as a%20b. The digits of 'Café 24' do not reach the
// address, while the space before them stays as %20. A business id of 0 counts as none and adds no
// field.
test('the card page is shown under a name of its own, and its token stays out of the logs', () => {
  const address = addressFor({ merchantName: 'Café 24', sourceBusinessId: 0, customerId: 12 });
  expect(address).toMatch(/^http:\/\/shop\.localhost(:\d+)?\/embed\/collect\?token=a%20b&mid=&lang=en&mode=card&/);
  expect(address).toContain('&customerId=12&merchantName=Caf%C3%A9%20&');
  expect(address).toContain('&bg=1f1f1f&');
  expect(address).not.toContain('businessId');
  expect(withoutToken(`Cannot open ${address}`)).toMatch(/\?token=\*\*\*\*&mid=/);
});

test('a card is good until its month has ended', () => {
  const card = new PaymentMethod().deserialize({ expirationMonth: 8, expirationYear: 2029 });
  expect(expiryOf(card)).toBe('08/29');
  // Months of a Date count from 0, so 7 is August: at 23:00 on 31 August 2029 the card is still
  // good, at midnight on 1 September it is not.
  expect([new Date(2029, 7, 31, 23), new Date(2029, 8, 1)].map(now => isExpired(card, now))).toEqual([false, true]);
  // A card without any expiry is not treated as expired.
  expect(isExpired(new PaymentMethod())).toBe(false);
});
