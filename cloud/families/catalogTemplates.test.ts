/*
 * Runs the trade templates through the app's own API client, against a cloud that is opened once
 * and shared by all the tests here. They go from reading templates, to making a business catalog,
 * to changing a template as an administrator. The last test gives the signed-in user the admin
 * role and does not take it back, so whatever expects a refusal has to run before that.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import { CatalogTemplatesApi } from '@/api/catalogTemplates';
import { draftCatalog } from '@/features/catalogTemplates/priceList';
import { UserLanguage } from '@/models/accounts/UserDetail';
import { openTestCloud } from '../testing';
import { categoryOf } from './business/categories';

const client = ConnectionManager.getInstance(CatalogApi, CatalogTemplatesApi);
let cloud: Awaited<ReturnType<typeof openTestCloud>>;
beforeAll(async () => {
  cloud = await openTestCloud();
});
afterAll(() => cloud.close());

test.each(['bakery', 'barber', 'cafe', 'flowers', 'hair', 'physio', 'wash'])(
  'the catalog of a %s is ready to be taken',
  async trade => {
    const { id } = categoryOf(trade);
    expect(await client.verifyTemplateItemsCategories(id)).toBe(true);
    const items = (await client.retrieveTemplateItemsCategories(id)).flatMap(category => category.items ?? []);
    // Bakery, flowers and physio have exactly 15 lines (the bakery 6 + 5 + 4), so taking one line
    // from them fails here.
    expect(items.length).toBeGreaterThan(14);
    // One of them is what all other prices stand beside.
    expect(items.map(({ factor }) => factor)).toContain(1);
    const isWhole = items.map(item => !!item.nameEn && !!item.nameEs && Number(item.factor) > 0 && !!item.getImage());
    expect(isWhole).not.toContain(false);
    expect((await fetch(items[0].getImage()!)).status).toBe(200);
    // No shelves are written for a garage, so the answer is no even while the templates of other
    // trades are there.
    expect(await client.verifyTemplateItemsCategories(categoryOf('garage').id)).toBe(false);
  },
);

test('programmes of the tunnel are washes, and what is done by hand is not', async () => {
  // Categories come sorted by priority, which is the place of the shelf in its trade: Programs has
  // 0 and By hand has 1.
  const [tunnel, byHand] = await client.retrieveTemplateItemsCategories(categoryOf('wash').id);
  const [draft] = draftCatalog([tunnel], tunnel.items!, UserLanguage.ENGLISH, {});
  expect(draft.items.map(({ isWash }) => isWash)).toEqual([true, true, true]);
  expect(byHand.items!.some(({ isWash }) => isWash)).toBe(false);
});

test('a catalog is made whole or not at all, and whoever serves performs what is new', async () => {
  const { user, records } = cloud;
  const businessId = user.businesses![0].id!;
  const make = (price: number) =>
    client.generateCatalog(
      null,
      businessId,
      [
        { name: 'Hair', color: '#2F5D9B', items: [{ type: 'service', name: 'Cut', price: 17, duration: 30 }] },
        { name: 'Beard', items: [{ type: 'service', name: 'Trim', price, duration: 15 }] },
      ],
      'en',
    );
  const count = () => records.count('item-categories', `businesses/${businessId}`);
  const before = count();
  // Hair and its Cut come before the Trim that has no price, so an unchanged count shows that rows
  // already inserted are taken back too.
  await expect(make(0)).rejects.toMatchObject({ reference: 'catalog/price_missing' });
  expect(count()).toBe(before);
  const [hair] = await make(10);
  expect([count(), hair.color]).toEqual([before + 2, '#2F5D9B']);
  const [cut] = hair.items!;
  const { itemTaxes } = await client.retrieveItem(null, businessId, cut.id);
  expect(itemTaxes).toHaveLength(1);
  const team = records.list('business-users', `businesses/${businessId}`).filter(({ provider }) => provider);
  // The new item is assigned to each member who provides services, one row for each.
  expect(records.count('item-assignations', `businesses/${businessId}`, { where: { itemId: cut.id! } })).toBe(
    team.length,
  );
});

test('only an administrator of the platform changes templates, and a new picture leaves the rest alone', async () => {
  const { user, records } = cloud;
  const [category] = await client.retrieveTemplateItemsCategories(categoryOf('barber').id);
  const rename = () => client.updateTemplateItemsCategories(2, category.id, 'Cuts', 'Cortes', 0);
  await expect(rename()).rejects.toMatchObject({ status: 403 });
  // The role is read from the records at each call, so the same request passes right after this.
  records.update(records.get('users', user.id!)!, { role: 'admin' });
  expect((await rename()).nameEs).toBe('Cortes');
  const [item] = category.items!;
  const dot =
    'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';
  const pictured = await client.updateTemplateItemExtended(item.id, item.copyWith({ duration: 35 }), {
    uri: dot,
    type: 'image/png',
    name: 'cut.png',
  });
  // The duration stays above zero, so the item remains a service; the Spanish name must survive
  // the form with the picture.
  expect(pictured).toMatchObject({ type: 'service', duration: 35, nameEs: item.nameEs });
  expect(pictured.getImage()).not.toBe(item.getImage());
});
