/*
 * Serves the templates that a business can start its catalog from, and lets platform
 * administrators edit them. Categories and items are rows of the owner "system", tied together by
 * templateItemCategoryId and sorted by priority. The first reading of categories fills an empty
 * store, and later ones only list it. Each change passes through the administrator check before
 * its answer runs, and the four ways to create or update an item, with or without a picture, share
 * one saving path. Taking templates into a business is a different matter: managers of its catalog
 * do that through generateCatalog.
 */
import { ItemType } from '@/models/catalog/Item';
import { TemplateItem } from '@/models/catalog/TemplateItem';
import { TemplateItemCategory } from '@/models/catalog/TemplateItemCategory';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { type Call, forbidden, missing } from '../rest/call';
import type { Family } from '../rest/family';
import { readAs } from '../rest/fields';
import type { Records, Row } from '../rest/records';
import { requireName } from '../rest/resources';
import { done, shown } from '../rest/shown';
import { type Answer, byCustomerToo, byManager } from '../rest/who';
import { keepPicture } from './accounts';
import { byPriority } from './catalog/items';
import { writeTemplates } from './catalogTemplates/content';
import { generateCatalog } from './catalogTemplates/generate';

const CATEGORIES = 'template-categories';
const ITEMS = 'template-items';

/** The platform's own administrators keep them, for everybody. */
const byAdministrator =
  (answer: Answer): Answer =>
  call => {
    // A caller without a user row is refused just like one with another role.
    if (call.records.get('users', call.caller.user.id)?.role !== 'admin') throw forbidden();
    return answer(call);
  };

/**
 * A query without this parameter gives 0, because Number(null) is 0.
 */
const categoryId = ({ query }: Call) => Number(query.get('businessCategoryId'));

function categoriesOf(records: Records, businessCategoryId: number): Row[] {
  // The count covers all trades, not the one asked for. A trade without content, such as the
  // garage, therefore gives an empty list and does not cause the templates to be written a second
  // time.
  if (!records.count(CATEGORIES, 'system')) writeTemplates(records);
  return records.list(CATEGORIES, 'system', { businessCategoryId }).sort(byPriority);
}

const itemsOf = (records: Records, templateItemCategoryId: number) =>
  records.list(ITEMS, 'system', { templateItemCategoryId }).sort(byPriority);

const withItems = (records: Records) => (category: Row) => ({ ...category, items: itemsOf(records, category.id) });

const known = (call: Call, collection: string, name: string): Row => {
  // The row must belong to "system" and to the given collection, so the id of a business's own
  // item is answered as missing.
  const row = call.records.getOwn('system', collection, call.params[name]);
  if (!row) throw missing();
  return row;
};

const createdAt = () => new Date().toISOString();

// Categories --------------------------------------------------------------------------------------------------------

function readCategory({ body }: Call) {
  // A priority that is left out becomes 0, on updates as well. The color is not read from the
  // body, so an update keeps the one that came with the template.
  const { nameEn, nameEs, priority = 0 } = readAs(TemplateItemCategory, body);
  requireName({ name: nameEn });
  requireName({ name: nameEs });
  return { nameEn, nameEs, priority };
}

const createCategory: Answer = call =>
  call.records.insert(CATEGORIES, 'system', {
    ...readCategory(call),
    businessCategoryId: categoryId(call),
    createdAt: createdAt(),
  });

const removeCategory: Answer = call => {
  const { id } = known(call, CATEGORIES, 'categoryId');
  // Items are listed only by the id of their category, so those left behind would no longer show
  // up in a listing.
  for (const item of itemsOf(call.records, id)) call.records.remove(item.id);
  call.records.remove(id);
};

const reorder =
  (collection: string, field: string): Answer =>
  ({ records, body }) => {
    // Only the rows that are sent get a new priority; a body without the list changes nothing. Ids
    // that are not found are passed over, so one template deleted meanwhile does not stop the
    // others from moving.
    for (const { id, priority } of body[field] ?? []) {
      const row = records.getOwn('system', collection, id);
      if (row) records.update(row, { priority: Number(priority) });
    }
    return { action: 'updated' };
  };

// Services ----------------------------------------------------------------------------------------------------------

/** A form that brings a picture leaves out what it does not change. */
const saveItem =
  (find: (call: Call) => Row | null): Answer =>
  async call => {
    const { records, body, file } = call;
    // Looked up before the picture is kept, so an update of an unknown item ends without storing a
    // file. Creating passes a find that gives null.
    const old = find(call);
    // The id and both picture fields are dropped from what was sent: a picture changes only
    // through an uploaded file, and the row keeps its own id.
    const { id, resourceId, resourceUrl, ...sent } = readAs(TemplateItem, body);
    const picture = file ? await keepPicture(call) : null;
    // Later spreads win: stored values, then what was sent, then the new picture. A null among
    // them adds nothing, so the same line serves creating, updating and saving without a file.
    const item = { ...old, ...sent, ...(picture && { resourceId: picture.id, resourceUrl: picture.url }) } as Row;
    // Checked on the merged item, so an update that does not mention the name passes with the
    // stored one.
    requireName({ name: item.nameEn });
    // Whoever buys a service needs somebody's time.
    item.type = item.duration ? ItemType.SERVICE : ItemType.PRODUCT;
    // Sending another templateItemCategoryId moves the item, which is how the update of the
    // category works; the target has to exist among the templates.
    if (!records.getOwn('system', CATEGORIES, item.templateItemCategoryId)) throw missing();
    return old ? records.update(old, item) : records.insert(ITEMS, 'system', { ...item, createdAt: createdAt() });
  };

/**
 * Lists the fields of an item that answers carry; a new field of the template has to be named here
 * as well.
 */
const itemFields = shown(
  'id type nameEn nameEs referenceEn referenceEs descriptionEn descriptionEs templateItemCategoryId resourceId resourceUrl isWash duration priority factor price createdAt',
);
const categoryFields = shown('id nameEn nameEs color priority createdAt', { items: itemFields });

/**
 * Without a second argument the answer is read as done, which suits deleting and reordering, where
 * no row is given back.
 */
const admin = (answer: Answer, reads = done) => byCustomerToo(reads, byAdministrator(answer));

/** What most businesses of a trade sell, ready to be taken into a catalog. */
export const catalogTemplates: Family = {
  models: { [CATEGORIES]: TemplateItemCategory, [ITEMS]: TemplateItem },
  rules: {
    'GET TEMPLATES_ITEM_CATEGORIES_VERIFY': byCustomerToo(done, call => ({
      action: categoriesOf(call.records, categoryId(call)).length ? 'validated' : 'none',
    })),
    'GET TEMPLATES_ITEM_CATEGORIES_RETRIEVE': byCustomerToo({ categories: categoryFields }, call => ({
      categories: categoriesOf(call.records, categoryId(call)).map(withItems(call.records)),
    })),
    'GET TEMPLATES_ITEM_CATEGORIES_ITEMS_LIST': byCustomerToo({ items: itemFields }, call => ({
      items: itemsOf(call.records, known(call, CATEGORIES, 'categoryId').id),
    })),
    'POST TEMPLATES_ITEM_CATEGORIES_CREATE': admin(createCategory, categoryFields),
    'PUT TEMPLATES_ITEM_CATEGORIES_UPDATE': admin(
      call => call.records.update(known(call, CATEGORIES, 'categoryId'), readCategory(call)),
      categoryFields,
    ),
    'DELETE TEMPLATES_ITEM_CATEGORIES_DELETE': admin(removeCategory),
    'PUT TEMPLATES_ITEM_CATEGORIES_REORDER': admin(reorder(CATEGORIES, 'categories')),
    'POST TEMPLATES_ITEM_CREATE': admin(
      saveItem(() => null),
      itemFields,
    ),
    'POST TEMPLATES_ITEM_CREATE_EXTENDED': admin(
      saveItem(() => null),
      itemFields,
    ),
    'PUT TEMPLATES_ITEM_UPDATE': admin(
      saveItem(call => known(call, ITEMS, 'itemId')),
      itemFields,
    ),
    'PUT TEMPLATES_ITEM_UPDATE_EXTENDED': admin(
      saveItem(call => known(call, ITEMS, 'itemId')),
      itemFields,
    ),
    'PUT TEMPLATES_ITEM_UPDATE_CATEGORY': admin(
      saveItem(call => known(call, ITEMS, 'itemId')),
      itemFields,
    ),
    'PUT TEMPLATES_ITEM_REORDER': admin(reorder(ITEMS, 'items')),
    'DELETE TEMPLATES_ITEM_DELETE': admin(call => call.records.remove(known(call, ITEMS, 'itemId').id)),
    'POST ITEM_BUSINESS_CATALOG': byManager(BusinessRolePermissionsEnum.ALLOW_CATALOG_MANAGEMENT, generateCatalog),
  },
};
