/*
 * Exercises the catalog, menus, modifiers, discounts, taxes and tags end to end, by calling the
 * app's own API client against a test cloud that is opened once before the first test. The tests
 * share that cloud, its business and whoever is signed in, so their order matters. The first reads
 * the catalog as it was seeded, the second ends by deleting all its categories, and those after it
 * mostly create what they need. Most check an answer from the client, a few look into the cloud's
 * records directly. A sign-in stays in force for the tests that follow.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import { CatalogMenusApi } from '@/api/catalogMenus';
import { CatalogTemplatesApi } from '@/api/catalogTemplates';
import { DiscountsApi } from '@/api/discounts';
import { ModifiersApi } from '@/api/modifiers';
import { TaxesApi } from '@/api/taxes';
import { TeamApi } from '@/api/team';
import { CatalogMenu } from '@/models/catalog/CatalogMenu';
import { Item, ItemBundle } from '@/models/catalog/Item';
import { ItemModifier } from '@/models/catalog/ItemModifier';
import { ItemModifierGroup } from '@/models/catalog/ItemModifierGroup';
import { Tag } from '@/models/catalog/Tag';
import { Coupon } from '@/models/prices/Coupon';
import { Discount } from '@/models/prices/Discount';
import { TaxSetting } from '@/models/prices/TaxSetting';
import { BusinessRole } from '@/models/team/BusinessRole';
import { Commission } from '@/models/team/Commission';
import { readTable } from '../readTable';
import { openTestCloud } from '../testing';

/**
 * One client carries the methods of each API class given here. It has no sign-in of its own in
 * these tests: cloud.signIn decides as whom its next calls are made.
 */
const client = ConnectionManager.getInstance(
  CatalogApi,
  CatalogMenusApi,
  CatalogTemplatesApi,
  DiscountsApi,
  ModifiersApi,
  TaxesApi,
  TeamApi,
);

let cloud: Awaited<ReturnType<typeof openTestCloud>>;
/**
 * Staff endpoints address the business by this id and public ones by the code below. Both mean the
 * same business, which is why the tests can compare the two answers.
 */
let businessId: number;
const businessCode = 'harbor-cafe';
beforeAll(async () => {
  cloud = await openTestCloud();
  businessId = cloud.user.businesses![0].id!;
});
afterAll(() => cloud.close());

/**
 * Keeps order, length and missing names, so a comparison with toEqual also checks how the rows are
 * sorted.
 */
const names = (rows: { name: string | null }[]) => rows.map(row => row.name);

// Relies on the seeded catalog and therefore has to run before the next test, which empties it.
test('the catalog is read whole, flat, by professional and by the public', async () => {
  const categories = await client.retrieveItemsCategories(null, businessId);
  expect(names(categories).slice(0, 2)).toEqual(['Coffee', 'Tea & Chocolate']);
  const latte = categories[0].items!.find(item => item.name === 'Latte')!;
  // Rates are fractions, so 0.08 is eight percent. The match is partial for objects but exact for
  // the length of arrays: a second tax or tag on this item would fail it.
  expect(latte).toMatchObject({
    price: 5,
    allergens: ['dairy'],
    itemTaxes: [{ taxSetting: { name: 'Meals tax', rate: 0.08 } }],
    itemTagAssignations: [{ tag: { name: 'Bar' } }],
  });
  expect(latte.itemModifierAssignations!.map(one => one.itemModifierGroup!.popUpAutomatically)).toEqual([
    true,
    false,
    false,
  ]);

  // In the flat form items and categories come side by side. Each item names its category without
  // that category's items, and the categories arrive with empty lists, so nothing is sent twice.
  const { items, categories: emptied } = await client.retrieveItemsAndCategories(null, businessId);
  expect(items[0].itemCategory).toMatchObject({ name: 'Coffee', color: '#8A5A3C', items: null });
  expect(emptied.every(category => !category.items!.length)).toBe(true);
  expect(await client.retrieveItems(null, businessId)).toHaveLength(items.length);
  expect(names(await client.retrieveCategoryItems(null, businessId, categories[0].id))).toContain('Latte');
  // Without a category id the same call answers with the items of the whole catalog.
  expect(await client.retrieveCategoryItems(null, businessId)).toHaveLength(items.length);

  // Asks who can perform both services, not either of them; the first one found is used for the
  // rest of this test.
  const [aisha] = await client.retrieveProfessionalsAvailableUsersItems(businessId, [
    items.find(item => item.name === 'Coffee Tasting')!.id!,
    items.find(item => item.name === 'Latte Art Class')!.id!,
  ]);
  expect(aisha.firstName).toBe('Aisha');
  // Listed as the catalog sorts them, because both comparisons below depend on order.
  const own = ['Latte Art Class', 'Coffee Tasting'];
  // Who works there sees everything, with the terms of each; customers only what they can book with her.
  const terms = await client.retrieveItemsWithOwnership(aisha.id, businessId);
  expect(terms).toHaveLength(items.length);
  // Items that nobody is assigned to may have no list at all; they then yield undefined and the
  // filter drops them.
  const isHers = ({ itemAssignations }: Item) => itemAssignations?.some(({ userId }) => userId === aisha.id);
  expect(names(terms.filter(isHers))).toEqual(own);
  const { code } = aisha;
  const { itemId } = (await client.retrieveItem(null, businessId, items.at(-1)!.id)).itemAssignations![0];
  expect(await client.retrieveProfessionalsAvailableUsersItemsPublic(businessCode, [itemId!])).toHaveLength(1);
  // Her two services lie in a single category, and categories in which she performs nothing are
  // left out.
  expect(await client.retrieveItemsCategoriesWithOwnershipPublic(code, businessCode)).toHaveLength(1);
  expect(names((await client.retrieveItemsAndCategoriesWithOwnershipPublic(code, businessCode)).items)).toEqual(own);

  expect(await client.retrieveItemsCategoriesPublic(null, businessCode)).toHaveLength(categories.length);
  expect((await client.retrieveItemsAndCategoriesPublic(null, businessCode, true)).items).toHaveLength(5);
  expect(names(await client.retrieveCategoryItemsPublic(null, businessCode, categories[0].id))).toContain('Latte');
  const groups = (await client.retrieveItemPublic(null, businessCode, latte.id)).itemModifierAssignations!;
  expect(names(groups[0].itemModifierGroup!.modifiers!)).toEqual(['Small', 'Medium', 'Large']);
});

test('a manager edits categories and items', async () => {
  // The tuple fills the first two parameters of nearly every staff call. Without "as const" it
  // would be an ordinary array, which TypeScript refuses to spread into fixed parameters.
  const owner = [null, businessId] as const;
  const category = await client.createItemsCategories(...owner, 'Ice Cream', 7, '#AABBCC');
  // An update replaces the category as a whole: the colour given at creation is not repeated here,
  // so it comes back as null.
  expect(await client.updateItemsCategories(...owner, category.id, 'Gelato', 8)).toMatchObject({
    id: category.id,
    name: 'Gelato',
    priority: 8,
    color: null,
  });
  // Takes the first seeded tax, modifier group and tag. Deleting all categories at the end of this
  // test leaves such records out of account, but here at least one of each must exist.
  const [tax] = await client.retrieveTaxes(...owner);
  const [group] = await client.retrieveModifiersGroups(...owner);
  const [tag] = await client.retrieveTags(...owner);
  const draft = new Item().deserialize({ name: 'Pistachio', type: 'product', price: 4.5, itemCategoryId: category.id });
  // The lists are, in order, people, modifier groups, taxes and tags. The person assigned gets the
  // item's price of 4.5, since no other was given.
  const saved = await client.createItems(...owner, draft, [cloud.user.id!], [group.id!], [tax.id!], [tag.id!]);
  expect(saved).toMatchObject({
    name: 'Pistachio',
    itemCategory: { name: 'Gelato' },
    itemAssignations: [{ user: { firstName: 'Elena' }, price: 4.5 }],
    itemModifierAssignations: [{ itemModifierGroupId: group.id }],
    itemTaxes: [{ taxId: tax.id }],
    itemTagAssignations: [{ tagId: tag.id }],
  });

  saved.price = 5;
  saved.description = null;
  // The lists replace what the item had. An empty list of people takes everybody off it, and the
  // tags, which are left out here, are cleared as well.
  const updated = await client.updateItems(...owner, saved.id, saved, [], [], [tax.id!]);
  expect(updated).toMatchObject({ price: 5, itemAssignations: [], itemTagAssignations: [] });
  // An empty list of taxes means "none" and not "unchanged". The category's one item is now
  // offline, so the category itself is missing when just those sold online are asked for.
  await client.bulkEditItemsFlags(...owner, { itemIds: [saved.id!], allowedOnline: false, taxIds: [] });
  expect(await client.retrieveItem(...owner, saved.id)).toMatchObject({ allowedOnline: false, itemTaxes: [] });
  const online = await client.retrieveItemsCategories(...owner, false, false, true);
  expect(names(online)).not.toContain('Gelato');

  const [coffee] = await client.retrieveItemsCategories(...owner);
  expect((await client.updateItemCategory(...owner, saved.id, coffee.id)).itemCategoryId).toBe(coffee.id);
  // Gives descending priorities: of three items the first gets 3, the second 2 and the third 1,
  // which turns their order around. Pistachio was moved in after this category was read, so it is
  // not in the list and is expected at the end.
  const reversed = coffee.items!.map(({ id }, at) => ({ id, priority: coffee.items!.length - at }));
  await client.reorderItems(...owner, reversed);
  // Nine is above the eight of Gelato, which puts Coffee last among the categories.
  await client.reorderItemsCategories(...owner, [{ id: coffee.id, priority: 9 }]);
  const reordered = (await client.retrieveItemsCategories(...owner)).at(-1)!;
  expect(reordered.name).toBe('Coffee');
  expect(names(reordered.items!)).toEqual([...names(coffee.items!).reverse(), 'Pistachio']);

  const copied = await client.copyItemsCategory(...owner, coffee.id, 'Coffee to go');
  const copies = await client.retrieveCategoryItems(...owner, copied.id);
  expect(copies.map(item => item.price)).toEqual(reordered.items!.map(item => item.price));
  expect(copies.at(-1)).toMatchObject({ name: 'Pistachio', allowedOnline: false });
  // The copy holds items with the same names. If it stayed, a Latte would still be found after
  // Coffee is deleted below.
  await client.deleteItemsCategories(...owner, copied.id);

  // The manual cost of 1.1 and the cup at 0.2 make 1.3. There are no recipes to add, and the
  // expected profit does not count towards the cost.
  const cost = { itemId: null, baseMethod: 'manual', manualCost: 1.1, ignoreRecipes: false, expectedProfitRate: 0.6 };
  const measure = { measure: 'general', units: 'each', baseEquivalent: null, recipes: [] };
  const elements = [{ id: null, name: 'Cup', cost: 0.2 }];
  expect(await client.previewItemCost(...owner, { ...cost, ...measure, elements })).toMatchObject({ totalCost: 1.3 });

  const report = await client.exportItems(...owner);
  // The report is a file behind an address, so it is fetched and parsed like any download. Prices
  // must arrive as numbers, not as text.
  const table = readTable(new Uint8Array(await (await fetch(report.resourceUrl!)).arrayBuffer()));
  expect(table).toContainEqual(['Coffee', 'Latte', 5]);
  await expect(client.generateItemImage(...owner, saved.id)).rejects.toMatchObject({ status: 501 });
  await expect(client.generateCatalogImages(...owner)).rejects.toMatchObject({ status: 501 });

  await client.deleteItems(...owner, saved.id);
  // Deleting a category deletes its items with it. The call after it removes the remaining
  // categories, and later tests start from an empty catalog.
  await client.deleteItemsCategories(...owner, coffee.id);
  expect(names(await client.retrieveItems(...owner))).not.toContain('Latte');
  await client.deleteAllItemsCategories(...owner);
  expect(await client.retrieveItemsCategories(...owner)).toEqual([]);
});

test('a menu is filled from the catalog, and leaves its customers when it is deleted', async () => {
  const owner = [null, businessId] as const;
  const category = await client.createItemsCategories(...owner, 'Soups', 1);
  const soup = new Item().deserialize({ name: 'Soup', type: 'product', price: 6, itemCategoryId: category.id });
  const { id } = await client.createItems(...owner, soup, [], [], []);
  const menu = await client.createCatalogMenu(...owner, new CatalogMenu().deserialize({ name: 'Lunch' }));
  await client.generateCatalogMenuFromCatalog(...owner, menu.id, [id!]);
  // The second call with the same item must not add it twice: the expected arrays have one
  // category and one item, and their lengths have to match.
  const filled = await client.generateCatalogMenuFromCatalog(...owner, menu.id, [id!]);
  expect(filled.categories).toMatchObject([{ name: 'Soups', items: [{ itemId: id, item: { name: 'Soup' } }] }]);
  const [customer] = cloud.records.list('customers', `businesses/${businessId}`);
  // Written straight into the records, to set up a customer who has this menu. Once the menu is
  // deleted the reference has to be null, not an id that leads nowhere.
  cloud.records.update(customer, { catalogMenuId: menu.id });
  await client.deleteCatalogMenu(...owner, menu.id);
  expect(cloud.records.get('customers', customer.id)?.catalogMenuId).toBeNull();
});

test('modifier groups carry their modifiers in order', async () => {
  const owner = [null, businessId] as const;
  // The priority of -1 sorts this group towards the front, so that moving it to 99 further down
  // makes a visible difference.
  const group = await client.createModifierGroup(
    ...owner,
    new ItemModifierGroup().deserialize({ name: 'Cone', requiredQuantity: 1, maxQuantity: 1, priority: -1 }),
  );
  const add = (fields: object) => client.createModifier(...owner, group.id, new ItemModifier().deserialize(fields));
  const wafer = new Item().deserialize({ name: 'Wafer', type: 'product' });
  // Nobody would see it.
  await expect(client.createItems(...owner, wafer, [], [], [])).rejects.toThrow('category');
  // Borrows the first category there is, which is the one that the menu test leaves behind; run
  // alone after an emptied catalog, this line would fail.
  [{ id: wafer.itemCategoryId }] = await client.retrieveItemsCategories(...owner);
  const { id: referenceItemId } = await client.createItems(...owner, wafer, [], [], []);
  // One waffle uses up two wafers. The line names the item by id alone, and the answer adds the
  // item itself.
  const waffle = await add({
    name: 'Waffle',
    price: 1,
    priority: 1,
    stockRecipe: true,
    itemBundles: [{ referenceItemId, quantity: 2 }],
  });
  expect(waffle.itemBundles).toMatchObject([{ quantity: 2, referenceItem: { name: 'Wafer' } }]);
  const cup = await add({ name: 'Cup', price: 0 });
  expect(names(await client.retrieveModifiers(...owner, group.id))).toEqual(['Cup', 'Waffle']);
  waffle.price = 1.5;
  expect((await client.updateModifier(...owner, group.id, waffle)).price).toBe(1.5);
  await client.reorderItemsModifiers(...owner, [
    { id: waffle.id, priority: 0 },
    { id: cup.id, priority: 1 },
  ]);
  // The modifier's recipe outlives the item that it refers to: saving it again still works, and
  // the line can still show the name.
  await client.deleteItems(...owner, referenceItemId);
  expect(await client.updateModifier(...owner, group.id, waffle)).toMatchObject({
    itemBundles: [{ referenceItem: { name: 'Wafer' } }],
  });
  // This copy of the group was made before any modifier was added. Saving it changes the name and
  // must leave the modifiers alone, which the public read below confirms.
  group.name = 'Served in';
  expect((await client.updateModifierGroup(...owner, group)).requiredQuantity).toBe(1);
  await client.reorderItemsModifierGroups(...owner, [{ id: group.id, priority: 99 }]);
  const [last] = (await client.retrieveModifiersGroupsPublic(null, businessCode, true)).slice(-1);
  expect([last.name, ...names(last.modifiers!)]).toEqual(['Served in', 'Waffle', 'Cup']);
  expect((await client.deleteModifier(...owner, group.id, cup.id)).action).toBe('deleted');
  expect((await client.retrieveModifierGroup(...owner, group.id)).getModifiersCount()).toBe(1);
  expect((await client.deleteModifierGroup(...owner, group.id)).action).toBe('deleted');
});

test('discounts and coupons are found by those who know the code', async () => {
  const owner = [null, businessId] as const;
  const draft = new Discount().deserialize({ name: 'Staff', type: 'manual', rate: 0.3, general: true });
  const discount = await client.createDiscount(...owner, draft);
  discount.rate = 0.25;
  expect((await client.updateDiscount(...owner, discount.id, discount)).rate).toBe(0.25);
  expect(names(await client.retrieveDiscounts(...owner))).toContain('Staff');
  expect(names(await client.retrieveDiscountsPublic(null, businessCode))).toContain('Staff');
  // A general discount applies without a list of items, hence no details.
  expect((await client.retrieveDiscount(...owner, discount.id)).details).toEqual([]);

  // No code is given: with this behaviour the cloud makes one of eight characters.
  const terms = { type: 'order', behavior: 'generated', discountId: discount.id, maxUse: 1 };
  const coupon = await client.createCoupon(...owner, new Coupon().deserialize({ name: 'Thanks', ...terms }));
  expect(coupon).toMatchObject({ code: expect.stringMatching(/^\w{8}$/), discount: { name: 'Staff' } });
  // Codes are found whatever their case, so a customer may type them in small letters.
  const byCode = await client.retrieveCouponFromCode(...owner, coupon.code!.toLowerCase(), 'order');
  expect(byCode.id).toBe(coupon.id);
  expect((await client.retrieveCouponFromCodePublic(null, businessCode, 'WELCOME10', 'order')).name).toBe(
    'First Visit',
  );
  await expect(client.retrieveCouponFromCode(...owner, 'NOTHING', 'order')).rejects.toMatchObject({ status: 404 });
  // A copy, so that the coupon itself keeps its code for the comparison below. The code differs
  // from the seeded WELCOME10 only in case and still counts as taken, and the refused update must
  // leave the old one in place.
  const taken = new Coupon().deserialize({ ...coupon.toJSON(), code: 'welcome10' });
  await expect(client.updateCoupon(...owner, coupon.id, taken)).rejects.toMatchObject({ status: 409 });
  expect((await client.retrieveCoupon(...owner, coupon.id)).code).toBe(coupon.code);
  expect(await client.retrieveCoupons(...owner)).toHaveLength(2);
  // The public list names the coupons but withholds their codes; whoever wants to use one has to
  // know it already.
  expect((await client.retrieveCouponsPublic(null, businessCode)).map(one => one.code)).toEqual([null, null]);
  expect(await client.retrieveOrderCoupons(cloud.user.id, 1)).toEqual([]);
  await client.deleteCoupon(...owner, coupon.id);
  await client.deleteDiscount(...owner, discount.id);
});

test('whoever performs services performs what a list adds, and no rule about it outlives it', async () => {
  const owner = [null, businessId] as const;
  const [{ items }] = await client.generateCatalogFromText(...owner, 'Tastings\nCupping 45 min 30');
  const [{ id: itemId, itemAssignations }] = items!;
  // Nobody was named for the new service, yet it has people: those who perform services are
  // assigned to it automatically.
  expect(itemAssignations!.length).toBeGreaterThan(0);

  const [{ id: memberId }] = await client.retrieveBusinessUsers(businessId);
  // Counted before the new commission is added. Deleting the item has to bring the number back to
  // this, whatever the seed contains.
  const known = await client.retrieveBusinessCommissions(businessId, memberId);
  await client.createBusinessCommission(businessId, memberId, new Commission().deserialize({ itemId, rate: 0.2 }));
  const terms = { name: 'Quiet hours', type: 'manual', rate: 0.3, details: [{ itemId, type: 'item' }] };
  const discount = await client.createDiscount(...owner, new Discount().deserialize(terms));
  await client.deleteItems(...owner, itemId);
  expect(await client.retrieveBusinessCommissions(businessId, memberId)).toHaveLength(known.length);
  // Unlike the commission, the discount's detail remains, and it can still tell the name of the
  // deleted item.
  expect((await client.retrieveDiscount(...owner, discount.id)).details![0].getName()).toBe('Cupping');
  await client.deleteDiscount(...owner, discount.id);
});

test('taxes and tags apply to the items chosen', async () => {
  const owner = [null, businessId] as const;
  const category = await client.createItemsCategories(...owner, 'Soups', 0);
  const soup = await client.createItems(
    ...owner,
    new Item().deserialize({ name: 'Chowder', price: 9, itemCategoryId: category.id }),
  );
  const tax = await client.createTax(...owner, new TaxSetting().deserialize({ name: 'City tax', rate: 0.01 }));
  expect(tax).toMatchObject({ category: 'tax', generateTips: false });
  tax.rate = 0.02;
  expect((await client.updateTax(...owner, tax)).rate).toBe(0.02);
  // The chowder was created without taxes, so afterwards it has exactly this one, at the changed
  // rate of 0.02 and not the 0.01 it began with.
  expect((await client.applyTaxToAll(...owner, tax.id)).action).toBe('updated');
  expect((await client.retrieveItem(...owner, soup.id)).itemTaxes).toMatchObject([{ taxSetting: { rate: 0.02 } }]);
  expect((await client.retrieveTax(...owner, tax.id)).name).toBe('City tax');
  expect((await client.deleteTax(...owner, tax.id)).action).toBe('deleted');
  expect((await client.retrieveItem(...owner, soup.id)).itemTaxes).toEqual([]);
  expect(await client.retrieveTaxSupport(businessId)).toBe(false);
  expect(await client.retrieveTaxSupportPublic(businessCode)).toBe(false);

  const tag = await client.createTag(...owner, new Tag().deserialize({ name: 'Grill', type: 'items' }));
  tag.printTwoCopies = true;
  expect((await client.updateTag(...owner, tag)).printTwoCopies).toBe(true);
  await client.createTagItemAssignationBatch(...owner, tag.id, [soup.id!]);
  expect((await client.retrieveItem(...owner, soup.id)).itemTagAssignations).toMatchObject([{ tagId: tag.id }]);
  // The batch sets the whole list of a tag's items, so an empty one takes the tag off the soup.
  await client.createTagItemAssignationBatch(...owner, tag.id, []);
  expect((await client.retrieveItem(...owner, soup.id)).itemTagAssignations).toEqual([]);
  await client.createTagSubscriptionAssignationBatch(...owner, tag.id, []);
  expect((await client.retrieveTag(...owner, tag.id)).name).toBe('Grill');
  expect(names(await client.retrieveTagsPublic(null, businessCode))).toContain('Grill');
  expect((await client.retrieveTagPublic(null, businessCode, tag.id)).id).toBe(tag.id);
  expect((await client.deleteTag(...owner, tag.id)).action).toBe('deleted');
});

test('a professional reads the catalog and changes nothing, until her role allows it', async () => {
  const owner = [null, businessId] as const;
  // Created before the professional signs in, while the session is still that of the user with
  // whom the cloud was opened.
  const role = await client.createBusinessRole(
    businessId,
    new BusinessRole().deserialize({ name: 'Menu', roleType: 'professional', rolePermissions: [{ id: 1 }] }),
  );
  const aisha = await cloud.signIn('aisha@harbor.example');
  const refused = { status: 403 };
  await expect(client.createItemsCategories(...owner, 'Mine', 1)).rejects.toMatchObject(refused);
  await expect(client.deleteAllItemsCategories(...owner)).rejects.toMatchObject(refused);
  await expect(client.createTax(...owner, new TaxSetting())).rejects.toMatchObject(refused);
  const { role: own, status } = aisha.businessUsers![0];
  // A function, because the same request is sent twice: refused when she asks for herself,
  // accepted from the colleague who signs in next. Her role and status are passed on as they are;
  // the custom role is what gives her more.
  const promote = () =>
    client.businessUserUpdate(businessId, aisha.id, own, true, null, 100, status, role.id, true, true, false, null);
  await expect(promote()).rejects.toMatchObject(refused);
  await cloud.signIn('marcus@harbor.example');
  expect(await promote()).toMatchObject({ customRole: { name: 'Menu', rolePermissions: [{ permissionId: 1 }] } });
  await cloud.signIn('aisha@harbor.example');
  const category = await client.createItemsCategories(...owner, 'Aisha’s', 1);
  expect(category.name).toBe('Aisha’s');
  // The custom role opens the catalog but not the taxes, so this is refused as before.
  await expect(client.createTax(...owner, new TaxSetting())).rejects.toMatchObject(refused);
});

test('professionals go along with a new price, unless they have one of their own', async () => {
  // The test before this one leaves the professional signed in, and she may not do all that
  // follows.
  await cloud.signIn('elena@harbor.example');
  const owner = [null, businessId] as const;
  const category = await client.createItemsCategories(...owner, 'Lessons', 9);
  const draft = new Item().deserialize({
    name: 'Lesson',
    type: 'service',
    price: 40,
    duration: 60,
    lastMinuteBuffer: 90,
  });
  const people = (await client.retrieveBusinessUsers(businessId)).slice(0, 2).map(({ userId }) => userId!);
  const lesson = await client.createItems(...owner, draft.copyWith({ itemCategoryId: category.id }), people, [], []);
  const [, second] = lesson.itemAssignations!;
  expect(second).toMatchObject({ price: 40, lastMinuteBuffer: 90 });
  // From here the second person has a price of her own, while the first still goes with the item's
  // 40. The nested user is emptied because the assignment alone is being changed.
  await client.updateItemsAssignation(businessId, lesson.id, second.id, second.copyWith({ price: 55, user: null }));
  // Each field is decided by itself. The first person follows from 40 to 45 and the second keeps
  // her 55, but both go from 60 to 75 minutes, as neither has a duration of her own. People are
  // passed again because the list replaces the old one.
  const dearer = await client.updateItems(...owner, lesson.id, lesson.copyWith({ price: 45, duration: 75 }), people);
  expect(dearer.itemAssignations).toMatchObject([
    { price: 45, duration: 75 },
    { price: 55, duration: 75 },
  ]);
});

test('an item costs what its recipe takes, and never needs itself', async () => {
  const owner = [null, businessId] as const;
  const category = await client.createItemsCategories(...owner, 'Pantry', 9);
  const draft = (fields: object) => new Item().deserialize({ type: 'product', itemCategoryId: category.id, ...fields });
  const weighed = { measure: 'weight', units: 'kilogram', costManual: 12 };
  const flour = await client.createItems(...owner, draft({ name: 'Flour', ...weighed }));
  // The flour costs 12 a kilogram, so 250 grams come to 3. With the loaf's own manual cost of 1
  // that makes 4, which shows that units are converted between recipe and item.
  const line = { referenceItemId: flour.id, quantity: 250, unit: 'gram', measure: 'weight' };
  const made = { allowedStock: true, stockRecipe: true };
  const loaf = await client.createItems(...owner, draft({ name: 'Loaf', ...made, itemBundles: [line], costManual: 1 }));
  expect(loaf).toMatchObject({
    cost: 4,
    costCalculation: { baseCost: 1, recipesCost: 3, totalCost: 4 },
    itemBundles: [{ quantity: 250, referenceItem: { name: 'Flour' } }],
  });
  const toast = { referenceItemId: loaf.id, quantity: 2 };
  const breakfast = await client.createItems(...owner, draft({ name: 'Toast', ...made, itemBundles: [toast] }));
  // A new price travels up through both recipes: a quarter of 16 is 4, plus 1 makes 5 for a loaf,
  // and two loaves make 10.
  await client.updateItems(...owner, flour.id, flour.copyWith({ costManual: 16 }));
  expect(await client.retrieveItem(...owner, breakfast.id)).toMatchObject({ cost: 10 });
  // Without its recipe a loaf costs just its manual 1, so the two in the toast make 2.
  await client.bulkEditItemsFlags(...owner, { itemIds: [loaf.id!], stockRecipe: false });
  expect(await client.retrieveItem(...owner, breakfast.id)).toMatchObject({ cost: 2 });
  // The loaf still has its recipe lines and can be switched back on. The flour has none, and the
  // same request leaves it without the flag.
  await client.bulkEditItemsFlags(...owner, { itemIds: [loaf.id!, flour.id!], allowedStock: true, stockRecipe: true });
  expect(await client.retrieveItem(...owner, loaf.id)).toMatchObject({ stockRecipe: true });
  expect((await client.retrieveItem(...owner, flour.id)).stockRecipe).not.toBe(true);
  // Loaf already needs flour, so flour made from loaf would need itself and its cost could never
  // be worked out. The cloud refuses this with a conflict.
  flour.itemBundles = [new ItemBundle().deserialize({ referenceItemId: loaf.id, quantity: 1 })];
  await expect(client.updateItems(...owner, flour.id, flour)).rejects.toMatchObject({ status: 409 });
});
