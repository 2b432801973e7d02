/*
 * Drives the card desk through the app's own API client against a test cloud, reading or changing
 * records directly where the client has no part. The cloud is opened once for the whole file, so
 * cards, balances and the signed-in user carry over from one test to the next. The order therefore
 * matters: the third test leaves a different member signed in, and the last one signs in anew.
 */
import { BalancesApi } from '@/api/balances';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomersApi } from '@/api/customers';
import { openTestCloud } from '../../testing';
import { changeCard } from '../orders/giftCards';

const client = ConnectionManager.getInstance(BalancesApi);

let cloud: Awaited<ReturnType<typeof openTestCloud>>;
/**
 * Spread as the first two arguments of the client's calls: no user, then the business. Calls about
 * somebody's own cards pass 'me' instead.
 */
let owner: [null, number];
beforeAll(async () => {
  cloud = await openTestCloud();
  owner = [null, cloud.user.businesses![0].id!];
});
afterAll(() => cloud.close());

test('a house gives out gift cards, finds them again and stops one that was lost', async () => {
  const [customer] = cloud.records.list('customers', `businesses/${owner[1]}`);
  // Two cards of 25 here and one of 60 below make the 110 that the summary is checked against.
  const [lost, spare] = await client.generateMerchantGiftCards(...owner, 25, 2, 'usd');
  await client.generateMerchantGiftCards(...owner, 60, 1, 'usd', customer.id);
  await client.assignGiftPlatformCardCustomer(...owner, lost.id, customer.id);
  await client.updateGiftPlatformCardStatus(...owner, lost.id, 'blocked');

  // The till says why it pays nothing.
  const refused = { reference: 'platform_card/blocked' };
  // cardsOf finds the card by its number but no active one, and so names the status.
  await expect(client.retrieveAvailableGiftCard(...owner, lost.cardNumber!)).rejects.toMatchObject(refused);

  // As the card shows it.
  const cardNumber = lost.cardNumber!.slice(-8).replace(/(.{4})/, '$1 ');
  // Asks with the last eight digits and a space after the fourth, as in "1234 5678".
  const found = await client.searchGiftPlatformCards(...owner, { cardNumber, code: null });
  expect(found).toMatchObject({ total: 1, cards: [{ id: lost.id, customer: { id: customer.id }, status: 'blocked' }] });
  // Both cards of 25 lie between 20 and 30, the blocked one too. The total counts them both,
  // though the limit lets one through.
  expect(await client.searchGiftPlatformCards(...owner, { minAmount: 20, maxAmount: 30, limit: 1 })).toMatchObject({
    total: 2,
    cards: [{ id: spare.id }],
  });
  const before = await client.retrieveGiftCardSummary(...owner);
  // A blocked card is still owed: 25 + 25 + 60 = 110.
  expect(before).toMatchObject({ outstandingLiability: 110, issuedCount: 3, blockedCount: 1 });
  expect(before.monthly.at(-1)).toMatchObject({ issuedAmount: 110 });
  expect(before.topBalances[0].balance).toMatchObject({ amount: 60 });

  // Reads the card anew at each use, so that a change starts from the row as it is stored by then.
  const stored = (id: number | null) => cloud.records.get('platform-cards', id!)!;
  // Leaves 25 - 20 = 5 on the card, and a card with money on it can't be deleted. The next change
  // takes it to 0, and then it can.
  changeCard(cloud.records, stored(lost.id), -20);
  await expect(client.deleteGiftPlatformCard(...owner, lost.id)).rejects.toMatchObject({ status: 409 });
  changeCard(cloud.records, stored(lost.id), -5);
  await client.deleteGiftPlatformCard(...owner, lost.id);
  // The liability falls by what was spent, 110 - 25 = 85, and 20 + 5 = 25 were redeemed. The
  // deleted card no longer counts as issued.
  expect(await client.retrieveGiftCardSummary(...owner)).toMatchObject({
    outstandingLiability: 85,
    issuedCount: 2,
    redeemedThisPeriod: 25,
  });
  // A refund finds its way to a card that was deleted.
  changeCard(cloud.records, stored(lost.id), 5);
  // With 5 paid back the card is listed again, and rising amounts give 5, 25, 60.
  expect(await client.searchGiftPlatformCards(...owner, { orderField: 'amount', orderDirection: 'asc' })).toMatchObject(
    {
      cards: [{ balance: { amount: 5 } }, { id: spare.id }, { balance: { amount: 60 } }],
    },
  );

  const { balance } = stored(lost.id);
  // The card returns with its customer and still blocked; the refund does not make it active.
  expect(await client.retrieveBalances(...owner, { id: balance.id })).toMatchObject([
    { amount: 5, businessCustomer: { id: customer.id }, platformCard: { id: lost.id, status: 'blocked' } },
  ]);
  const movements = await client.retrieveBalanceDetails(...owner, balance.id, { orderField: 'created_at' });
  // Sorted as text, hence 25 before 5. The movements add up to the balance: 25 - 20 - 5 + 5 = 5.
  expect(movements.map(({ amount }) => amount).sort()).toEqual([-20, -5, 25, 5]);
});

test('cards carry the logo of the house until it takes it off', async () => {
  const [, businessId] = owner;
  const logo = { uri: 'data:image/png;base64,iVBORw0KGgo=', type: 'image/png', name: 'logo.png' };
  const { logoUrl } = await client.uploadPlatformCardAppearanceLogo(businessId, logo);
  expect(logoUrl).toBeTruthy();
  expect(await client.retrievePlatformCardAppearance(businessId)).toMatchObject({ logoUrl, stripUrl: null });
  expect(await client.deletePlatformCardAppearanceLogo(businessId)).toMatchObject({ logoUrl: null });
});

test('only those who answer for the money make cards, and know the numbers that pay', async () => {
  const [card] = await client.generateMerchantGiftCards(...owner, 25, 1, 'usd');
  // The card is made before this, because the member who signs in here may not make one.
  await cloud.signIn('aisha@harbor.example');
  const made = client.generateMerchantGiftCards(...owner, 25, 1, 'usd');
  await expect(made).rejects.toMatchObject({ status: 403 });
  const end = card.cardNumber!.slice(-4);
  const { cards } = await client.searchGiftPlatformCards(...owner, {});
  expect(cards.find(({ id }) => id === card.id)).toMatchObject({ cardNumber: end, code: null });
  // Looks through the whole answer, so a full number in a nested field would be found too.
  expect(JSON.stringify(cards)).not.toMatch(/\d{16}/);
  // Part of a number finds nothing for this member, so it can't be worked out piece by piece;
  // whoever has the whole number finds the card.
  const guessed = await client.searchGiftPlatformCards(...owner, { cardNumber: card.cardNumber!.slice(0, 8) });
  const known = await client.searchGiftPlatformCards(...owner, { cardNumber: card.cardNumber });
  expect([guessed.total, known.total]).toEqual([0, 1]);
});

test('a gift card counts for the customer who got it, and for whoever keeps it as her own', async () => {
  await cloud.signIn('elena@harbor.example');
  // The second customer, since the first already has cards from the first test and the list of
  // balances would be longer.
  const [, customer] = cloud.records.list('customers', `businesses/${owner[1]}`);
  const [card] = await client.generateMerchantGiftCards(...owner, 40, 1, 'usd', customer.id);
  const { balances } = await ConnectionManager.getInstance(CustomersApi).retrieveCustomerExtended(
    ...owner,
    customer.id,
  );
  expect(balances).toMatchObject([{ amount: 40, currency: 'usd', platformCard: { id: card.id } }]);

  await client.assignPlatformCard('me', card.cardNumber!);
  // In her own wallet the card comes without the shop's customer record, though it was made out to
  // one.
  expect(await client.retrieveMemberPlatformCards('me')).toMatchObject([{ id: card.id, customer: null }]);
  expect(await client.retrieveBalancesWallet('me')).toMatchObject([{ amount: 40 }]);
  await cloud.signIn('aisha@harbor.example');
  // A card belongs to one person at a time, so a second who knows the number is refused.
  await expect(client.assignPlatformCard('me', card.cardNumber!)).rejects.toMatchObject({ status: 409 });
});
