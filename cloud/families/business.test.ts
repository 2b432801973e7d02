/*
 * Drives the API clients against a test cloud that is opened once before the tests and closed
 * after them. What a client call wrote is read back through the client, and where an answer cannot
 * show what is stored, straight from `cloud.records`. All tests share that cloud and its one user,
 * so the tests about a business register their own under a new name and go on with its id. Within
 * a test the order counts, since later steps expect what earlier ones left behind.
 */
import { BusinessApi } from '@/api/business';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import { CatalogTemplatesApi } from '@/api/catalogTemplates';
import { at } from '@/api/core/address';
import { PaymentMethodsApi } from '@/api/paymentMethods';
import { TaxesApi } from '@/api/taxes';
import { TeamApi } from '@/api/team';
import { url } from '@/api/urls/session';
import { BusinessOwner } from '@/models/business/BusinessOwner';
import { Address } from '@/models/places/Address';
import { PhoneNumber } from '@/models/places/PhoneNumber';
import { openTestCloud } from '../testing';
import { countryOf } from './accounts/references';

const client = ConnectionManager.getInstance(
  BusinessApi,
  CatalogApi,
  CatalogTemplatesApi,
  PaymentMethodsApi,
  TaxesApi,
  TeamApi,
);
/**
 * Matched with toMatchObject, so a refusal is known by its reference alone and its wording may
 * change freely.
 */
const refused = (reference: string) => ({ reference });

let cloud: Awaited<ReturnType<typeof openTestCloud>>;
beforeAll(async () => {
  cloud = await openTestCloud();
});
afterAll(() => cloud.close());

/**
 * Registration is handed no address, so this number is the only argument that names a country.
 */
const spanish = new PhoneNumber().deserialize({ digits: '612345678', country: countryOf('es') });
const register = (name: string) =>
  client.createOrUpdateBusiness('registered', cloud.user.id, name, 'B58378431', null, spanish);

/**
 * Goes through the user's own profile rather than asking for the business, so it shows what its
 * owner is told about it.
 */
const readBusiness = async (id: number) =>
  (await client.retrieveUserExtended()).businesses!.find(business => business.id === id)!;

test('whoever reads the profile of her business keeps her place in it', async () => {
  const { id } = await register('Librería Prado');
  const known = await readBusiness(id!);
  // Both ways to ask for one business must give the same JSON as the list in the user's profile,
  // down to the last field.
  const profiles = [await client.retrieveBusinessExtended(id), await client.retrieveBusinessSummary(id)];
  for (const profile of profiles) expect(profile.toJSON()).toEqual(known.toJSON());
});

test('a new business is kept step by step, with the money and the taxes of its country', async () => {
  const { id } = await register('Barbería Núñez');
  const begun = await readBusiness(id!);
  expect(begun.entityOption?.taxSaleIncluded).toBe(true);
  // Accents are split off and dropped, capitals lowered and the space turned into a hyphen.
  // codeFor adds random digits to a code that is taken, so no other test may register this name.
  expect(begun).toMatchObject({ code: 'barberia-nunez', businessDetail: { taxId: 'B58378431', currency: 'eur' } });
  expect(begun.getPendingOnboardings()).toHaveLength(1);
  // Asks anew at each call, because the marks and even the rows change with trade and country. The
  // order of the pairs is compared as well.
  const taxes = async () => (await client.retrieveTaxes(null, id)).map(tax => [tax.rate, tax.default]);
  expect(await taxes()).toEqual([
    [0.21, true],
    [0.1, false],
    [0.04, false],
  ]);

  expect(await client.retrieveItemsAndCategories(null, id)).toEqual({ categories: [], items: [] });

  // Where people sit down to eat, the reduced rate is the usual one; health care bears none.
  const trades = await client.retrieveCategories();
  // In takeCountryTaxes an untaxed trade makes `usual` false, which equals no tax, so all three
  // stay unmarked. The restaurant comes second to show that a mark returns, and because the next
  // checks expect its options.
  for (const [trade, usual] of [
    ['Physiotherapy', [false, false, false]],
    ['Restaurant', [false, true, false]],
  ] as const) {
    await client.updateBusinessCategory(id, trades.find(({ nameEn }) => nameEn === trade)!.id);
    expect((await taxes()).map(([, isUsual]) => isUsual)).toEqual(usual);
  }
  expect((await readBusiness(id!)).entityOption).toMatchObject({ orderTypeRequired: true, assignationRequired: false });
  // New members start with `provider` true. A restaurant belongs to industry 1, which sells over a
  // counter, so false shows that the choice of trade has reached the member; the barber later
  // turns it back.
  const isBooked = async () => (await client.retrieveCurrentBusinessUser(cloud.user.id, id)).provider;
  expect(await isBooked()).toBe(false);

  // Her phone was Spanish; the shop is not.
  const address = new Address().deserialize({ firstLine: 'Calle El Conde 1', country: countryOf('do') });
  await client.updateBusinessAddress(id, address);
  expect((await taxes())[0]).toEqual([0.18, true]);
  const barber = trades.find(({ nameEn }) => nameEn?.startsWith('Barber'))!;
  await client.updateBusinessCategory(id, barber.id);
  expect(await isBooked()).toBe(true);
  // A plain fetch without the client shows that the drawing's address can be opened as it stands.
  expect((await fetch(barber.getImage()!)).headers.get('content-type')).toBe('image/webp');
  await client.seedOnboardingLauncher(id, ['tables']);
  // Checks the move, the trade and the seeding together, so that none of these steps has undone
  // another: the currency followed the address, and the restaurant's options gave way to the
  // barber's.
  expect(await readBusiness(id!)).toMatchObject({
    businessDetail: { currency: 'dop', address: { firstLine: 'Calle El Conde 1', country: { isoCode2: 'do' } } },
    businessCategory: { nameEs: 'Barbería' },
    entityOption: {
      appointmentHide: true,
      cashReconciliation: false,
      taxSaleIncluded: true,
      saleTip: true,
      assignationRequired: true,
      orderTypeRequired: false,
    },
  });

  // While the onboarding is in progress the search finds nothing. The same word is typed again
  // after completion, so only the status can make the difference; it also shows that "nunez" finds
  // "Núñez".
  expect(await client.retrieveAutocomplete('nunez')).toEqual([]);
  await client.updateBusinessOnboarding(id);
  const [found] = await client.retrieveAutocomplete('nunez');
  // Whoever searches gets the name but not the settings.
  expect(found).toMatchObject({ id, name: 'Barbería Núñez', entityOption: null });
  await expect(client.deleteBusinessOnboarding(id)).rejects.toMatchObject(refused('business/opened'));
});

test('what it sells before it opens follows it to another country', async () => {
  const { id } = await register('Moving');
  await client.generateCatalog(null, id, [{ name: 'Hair', items: [{ name: 'Haircut', price: 17 }] }], 'en');
  await client.updateBusinessAddress(
    id,
    new Address().deserialize({ firstLine: 'El Conde 1', country: countryOf('do') }),
  );
  const [tax] = await client.retrieveTaxes(null, id);
  // takeCountryTaxes removes the old rows and inserts new ones with ids of their own, so an item
  // that kept its former tax ids would point to nothing. The stored row is read to see those ids.
  expect(cloud.records.list('items', `businesses/${id!}`)).toMatchObject([{ currency: 'dop', itemTaxIds: [tax.id] }]);
});

test('customers find it elsewhere than it is registered, until that is taken back', async () => {
  const { id } = await register('Two Doors');
  const door = new Address().deserialize({ firstLine: 'Gran Vía 5', country: countryOf('es') });
  await client.updateBusinessCommercialAddress(id, door);
  const commercialAddress = async () => (await readBusiness(id!)).businessDetail?.commercialAddress;
  expect(await commercialAddress()).toMatchObject({ firstLine: 'Gran Vía 5', country: { isoCode2: 'es' } });
  // Null takes the address away, unlike in a brand, where an empty value leaves the old one.
  await client.updateBusinessCommercialAddress(id, null);
  expect(await commercialAddress()).toBeNull();
});

test('one that is discarded leaves nothing, and asks nobody else', async () => {
  const { id } = await register('Short Life');
  await client.deleteBusinessOnboarding(id);
  // The membership is looked up in the records, since a missing business in the profile alone
  // would not prove that its rows are gone.
  expect(cloud.records.list('business-users', `businesses/${id!}`)).toEqual([]);
  expect((await client.retrieveUserExtended()).businesses!.map(business => business.id)).not.toContain(id);
});

test('owners share what there is', async () => {
  const { id } = await register('Three Friends');
  const owner = (ownership: number, more = {}) =>
    new BusinessOwner().deserialize({ firstName: 'Ana', lastName: 'Gil', ownership, ...more });
  // The founder takes 60 first, which leaves 40 for everybody else.
  await client.updateBusinessRepresentative(id, cloud.user.id, 'founder', 60, 'private_corporation');
  const address = { firstLine: 'Calle Luna 3', country: countryOf('es') };
  const ana = await client.createOrUpdateBusinessOwner(id, owner(40, { address }));
  expect(ana.address).toMatchObject(address);
  const tooMuch = refused('business_owner/ownership');
  // 60 + 40 + 1 makes 101, one too many.
  await expect(client.createOrUpdateBusinessOwner(id, owner(1))).rejects.toMatchObject(tooMuch);
  // With her id Ana's own 40 is not counted, so the sum is only 60; it is the share of 0 itself
  // that is refused.
  await expect(client.createOrUpdateBusinessOwner(id, owner(0, { id: ana.id }))).rejects.toMatchObject(tooMuch);
  // Neither refusal has changed a row.
  expect((await readBusiness(id!)).owners!.map(one => one.ownership)).toEqual([60, 40]);
});

test('whoever opens a business works for it, and for herself where it is a team', async () => {
  const shareIn = async (type: string) => {
    // The type serves as the name, too, which keeps the two businesses apart.
    const { id } = await client.createOrUpdateBusiness(type as never, cloud.user.id, type, null, null, spanish);
    return (await client.retrieveCurrentBusinessUser(cloud.user.id, id)).businessPercent;
  };
  expect([await shareIn('registered'), await shareIn('team')]).toEqual([100, 0]);
});

test('of a bank account, people see its last four digits', async () => {
  const { id } = await register('Paid');
  const spain = countryOf('es').id;
  const save = (iban: string) => client.updateBankAccount(id, null, spain, 'eur', null, null, null, null, iban, true);
  // Differs from the valid number below in its last digit only, so the check digits no longer fit.
  await expect(save('ES9121000418450200051333')).rejects.toMatchObject(refused('bank_account/invalid'));
  expect((await save('ES9121000418450200051332')).last4).toBe('1332');
  const { id: recordId } = cloud.records.list('bank-account', `businesses/${id!}`)[0];
  // These digits follow the check digits near the start of the number. The whole row is searched
  // as text, so they may stand in no field of it.
  expect(JSON.stringify(cloud.records.get('bank-account', recordId))).not.toContain('2100');
  expect((await readBusiness(id!)).businessDetail?.bankAccount).toMatchObject({ last4: '1332', countryId: spain });

  // The same account once more, now for the user: the business is null and the user's id is given.
  await client.updateBankAccount(
    null,
    cloud.user.id,
    spain,
    'eur',
    null,
    null,
    null,
    null,
    'ES9121000418450200051332',
    true,
  );
  expect((await client.retrieveUserExtended()).bankAccount).toMatchObject({ last4: '1332' });
  // Reads the answer as text, so that fields which a model might not take over are seen as well.
  const session = await (client as any).get(at(url.USER_EXTENDED, { userId: 'me' }), (answer: object) =>
    JSON.stringify(answer),
  );
  // Shows that the account is in the answer at all; otherwise the next line would prove nothing.
  expect(session).toContain('1332');
  expect(session).not.toContain('locked');
});

test('somebody who works alone has a name, which later changes leave with its address', async () => {
  const { id, code } = cloud.user;
  const address = new Address().deserialize({ firstLine: 'Calle Mayor 1', country: countryOf('es') });
  await client.createOrUpdateUserBrand(id, 'Studio Elena', null, address, spanish);
  // Only the name is given. updateBrand drops empty values before it merges, so address and phone
  // number stay.
  await client.createOrUpdateUserBrand(id, 'Elena & Co');
  const { userBrand } = await client.retrieveUserExtended();
  expect(userBrand).toMatchObject({
    name: 'Elena & Co',
    address: { firstLine: 'Calle Mayor 1', country: { isoCode2: 'es' } },
    customerServicePhoneNumber: { digits: '612345678' },
  });
  // The same id twice means that the second price was written over the first and not beside it.
  expect((await client.updateOnsitePrice(id, { basePrice: 5 })).id).toBe(
    (await client.updateOnsitePrice(id, { basePrice: 6 })).id,
  );
  // Earlier tests made this user a member of several businesses, so the two answers are compared
  // with each other and not with a fixed name.
  expect((await client.retrieveUserBusinessPublic(code!))?.name).toBe((await client.retrieveUserBusiness(id))?.name);
});
