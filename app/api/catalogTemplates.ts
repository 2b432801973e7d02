/*
 * Turns calls about template categories and items, generated catalogs, shared costs and item
 * assignations into requests. A method fills an address template with its ids, hands it to a verb
 * of ApiCore, with a body where one is needed, and passes along the reader that makes models of
 * the answer. Two helpers build the forms for what is sent together with a file. The class
 * declares no state and its methods do not call each other, so nothing here depends on an order of
 * calls.
 */
import type { CatalogDraft } from '@/models/catalog/CatalogDraft';
import { CostElement } from '@/models/catalog/CostElement';
import { ItemAssignation } from '@/models/catalog/ItemAssignation';
import { ItemCategory } from '@/models/catalog/ItemCategory';
import { TemplateItem } from '@/models/catalog/TemplateItem';
import { TemplateItemCategory } from '@/models/catalog/TemplateItemCategory';
import { ActionResponse } from '@/models/SimpleActionResponse';
import type { ReorderEntry } from './catalog';
import { ApiCore, type Id } from './core/ApiCore';
import { at, atOwner } from './core/address';
import { list, listOrNone, nothing, one, simple } from './core/answers';
import { form, type Upload } from './core/forms';
import { pick } from './core/wire';
import { url } from './urls/catalogTemplates';

/**
 * Shared by the extended create and update. Only the ten fields picked here travel beside the
 * file, whereas the plain create and update send the whole item: a new field of TemplateItem has
 * to be added here too, or it is left out whenever a file goes along.
 */
const templateForm = (file: Upload, item: TemplateItem) =>
  form({
    file,
    ...pick(item, 'nameEn', 'nameEs', 'referenceEn', 'referenceEs', 'descriptionEn', 'descriptionEs'),
    ...pick(item, 'templateItemCategoryId', 'priority', 'duration', 'factor'),
  });

/**
 * Both extended assignation methods send this form. It carries `itemId` itself, since neither of
 * their addresses has a place for it.
 */
const assignationForm = (file: Upload, assignation: ItemAssignation) =>
  form({
    file,
    ...pick(assignation, 'itemId', 'userId', 'price', 'duration'),
    ...pick(assignation, 'allowedServiceTypeLocal', 'allowedServiceTypeOnSite', 'status', 'currency'),
  });

/** Whatever was recognised; nothing is an answer too. */
const found = listOrNone(ItemCategory, 'categories');

/** What a catalog can be started from and what surrounds it: templates, recognised menus, costs, and who performs what. */
export class CatalogTemplatesApi extends ApiCore {
  // Templates for each kind of business --------------------------------------------------------------------------------

  /** Whether there are any. */
  verifyTemplateItemsCategories(businessCategoryId: Id) {
    const address = at(url.TEMPLATES_ITEM_CATEGORIES_VERIFY, { businessCategoryId });
    // Only VALIDATED counts as yes; an answer with another action reads as false and does not
    // throw.
    return this.get(address, body => simple(body).action === ActionResponse.VALIDATED);
  }

  /**
   * Templates belong to a kind of business and not to one business, so the address takes neither a
   * user nor a business id.
   */
  retrieveTemplateItemsCategories(businessCategoryId: Id) {
    const address = at(url.TEMPLATES_ITEM_CATEGORIES_RETRIEVE, { businessCategoryId });
    return this.get(address, list(TemplateItemCategory, 'categories'));
  }

  /**
   * The caller chooses the priority; nothing here looks for the next free one.
   */
  createTemplateItemsCategories(businessCategoryId: Id, nameEn: string, nameEs: string, priority: number) {
    const address = at(url.TEMPLATES_ITEM_CATEGORIES_CREATE, { businessCategoryId });
    return this.post(address, { nameEn, nameEs, priority }, one(TemplateItemCategory));
  }

  /**
   * All three values go out each time, so whoever changes only the priority must pass the present
   * names as well.
   */
  updateTemplateItemsCategories(
    businessCategoryId: Id,
    categoryId: Id,
    nameEn: string,
    nameEs: string,
    priority: number,
  ) {
    const address = at(url.TEMPLATES_ITEM_CATEGORIES_UPDATE, { businessCategoryId, categoryId });
    return this.put(address, { nameEn, nameEs, priority }, one(TemplateItemCategory));
  }

  /**
   * Nothing is read from the answer: the caller keeps the new order itself or retrieves the
   * categories again.
   */
  reorderTemplateItemsCategories(businessCategoryId: Id, categories: ReorderEntry[]) {
    return this.put(at(url.TEMPLATES_ITEM_CATEGORIES_REORDER, { businessCategoryId }), { categories }, nothing);
  }

  deleteTemplateItemsCategories(businessCategoryId: Id, categoryId: Id) {
    return this.delete(at(url.TEMPLATES_ITEM_CATEGORIES_DELETE, { businessCategoryId, categoryId }), nothing);
  }

  /**
   * Listing needs both the kind of business and the category, while a single item is later
   * addressed by its own id alone.
   */
  retrieveTemplateItems(businessCategoryId: Id, categoryId: Id) {
    const address = at(url.TEMPLATES_ITEM_CATEGORIES_ITEMS_LIST, { businessCategoryId, categoryId });
    return this.get(address, list(TemplateItem, 'items'));
  }

  /**
   * The address holds no id at all, so whatever ties the item to its category must already be in
   * the item.
   */
  createTemplateItems(templateItem: TemplateItem) {
    return this.post(at(url.TEMPLATES_ITEM_CREATE, {}), templateItem, one(TemplateItem));
  }

  /**
   * The helper takes the file first, this method takes it last.
   */
  createTemplateItemExtended(templateItem: TemplateItem, file: Upload) {
    return this.post(at(url.TEMPLATES_ITEM_CREATE_EXTENDED, {}), templateForm(file, templateItem), one(TemplateItem));
  }

  updateTemplateItems(itemId: Id, templateItem: TemplateItem) {
    return this.put(at(url.TEMPLATES_ITEM_UPDATE, { itemId }), templateItem, one(TemplateItem));
  }

  /**
   * Stays a PUT although it sends a form; the extended update of an assignation is a POST instead.
   */
  updateTemplateItemExtended(itemId: Id, templateItem: TemplateItem, file: Upload) {
    const address = at(url.TEMPLATES_ITEM_UPDATE_EXTENDED, { itemId });
    return this.put(address, templateForm(file, templateItem), one(TemplateItem));
  }

  /**
   * Only the id of the new category travels, so moving an item needs no copy of its other fields.
   */
  updateTemplateItemCategory(itemId: Id, templateItemCategoryId: Id) {
    return this.put(at(url.TEMPLATES_ITEM_UPDATE_CATEGORY, { itemId }), { templateItemCategoryId }, one(TemplateItem));
  }

  /**
   * Neither the address nor the body names a category: the entries alone say what is reordered.
   */
  reorderTemplateItems(items: ReorderEntry[]) {
    return this.put(at(url.TEMPLATES_ITEM_REORDER, {}), { items }, nothing);
  }

  deleteTemplateItems(itemId: Id) {
    return this.delete(at(url.TEMPLATES_ITEM_DELETE, { itemId }), nothing);
  }

  // A catalog from a text or a picture ---------------------------------------------------------------------------------

  generateCatalog(userId: Id, businessId: Id, categories: readonly CatalogDraft[], language: string) {
    const address = atOwner(url.ITEM_USER_CATALOG, { userId, businessId });
    // Read with `list`, unlike the recognising methods below: they use `found`, which also takes
    // an answer without categories.
    return this.post(address, { categories, language }, list(ItemCategory, 'categories'));
  }

  /**
   * Takes no ids, since the question concerns the address template and not one business.
   */
  readsPictures() {
    return this.offers(url.ITEM_BUSINESS_CATALOG_FROM_IMAGE);
  }

  generateCatalogFromText(userId: Id, businessId: Id, text: string) {
    return this.post(atOwner(url.ITEM_USER_CATALOG_FROM_TEXT, { userId, businessId }), { text }, found);
  }

  /**
   * Differs from the text variant only in its body: the picture goes as a form, the text as plain
   * JSON.
   */
  generateCatalogFromImage(userId: Id, businessId: Id, file: Upload) {
    return this.post(atOwner(url.ITEM_USER_CATALOG_FROM_IMAGE, { userId, businessId }), form({ file }), found);
  }

  /**
   * Although one category is addressed, the answer is again read as a list of categories, so
   * callers handle it like that of a whole catalog.
   */
  generateCategoryItemsFromText(userId: Id, businessId: Id, categoryId: Id, text: string) {
    return this.post(atOwner(url.ITEM_USER_CATEGORY_FROM_TEXT, { userId, businessId, categoryId }), { text }, found);
  }

  generateCategoryItemsFromImage(userId: Id, businessId: Id, categoryId: Id, file: Upload) {
    const address = atOwner(url.ITEM_USER_CATEGORY_FROM_IMAGE, { userId, businessId, categoryId });
    return this.post(address, form({ file }), found);
  }

  // Costs that items share ---------------------------------------------------------------------------------------------

  retrieveCostElements(userId: Id, businessId: Id) {
    return this.get(
      atOwner(url.ITEM_USER_COST_ELEMENTS, { userId, businessId }),
      listOrNone(CostElement, 'costElements'),
    );
  }

  /**
   * Uses the same address as the retrieval above; only the verb tells them apart. Updating and
   * deleting use the singular address, which takes the id of the cost element.
   */
  createCostElement(userId: Id, businessId: Id, name: string, cost: number) {
    return this.post(atOwner(url.ITEM_USER_COST_ELEMENTS, { userId, businessId }), { name, cost }, one(CostElement));
  }

  updateCostElement(userId: Id, businessId: Id, costElementId: Id, name: string, cost: number) {
    const address = atOwner(url.ITEM_USER_COST_ELEMENT, { userId, businessId, costElementId });
    return this.put(address, { name, cost }, one(CostElement));
  }

  deleteCostElement(userId: Id, businessId: Id, costElementId: Id) {
    return this.delete(atOwner(url.ITEM_USER_COST_ELEMENT, { userId, businessId, costElementId }), nothing);
  }

  // Who performs what, and on what terms -------------------------------------------------------------------------------

  createItemsAssignation(businessId: Id, assignation: ItemAssignation) {
    return this.post(at(url.ITEM_BUSINESS_ASSIGNATION_CREATE, { businessId }), assignation, one(ItemAssignation));
  }

  createItemAssignationExtended(businessId: Id, assignation: ItemAssignation, file: Upload) {
    const address = at(url.ITEM_BUSINESS_ASSIGNATION_CREATE_EXTENDED, { businessId });
    return this.post(address, assignationForm(file, assignation), one(ItemAssignation));
  }

  /** Gives the item to these people on its own terms. */
  createItemsAssignationBatch(businessId: Id, itemId: Id, userIds: number[]) {
    const address = at(url.ITEM_BUSINESS_ASSIGNATION_BATCH, { businessId, itemId });
    // Starts from one item and many people, and gives back the assignations made. Its counterpart
    // below starts from one person and many items, and gives back nothing.
    return this.post(address, { userIds }, list(ItemAssignation, 'itemAssignations'));
  }

  /** The member performs exactly these items afterwards. */
  createItemsUserAssignationBatch(businessId: Id, userId: Id, itemIds: number[]) {
    // Because the list stands for the whole set, callers include the items that stay and not only
    // the new ones.
    return this.post(at(url.ITEM_USER_ASSIGNATIONS, { businessId, userId }), { itemIds }, nothing);
  }

  /**
   * Here `itemId` is part of the address; the extended variant below leaves it to the form.
   */
  updateItemsAssignation(businessId: Id, itemId: Id, itemAssignationId: Id, assignation: ItemAssignation) {
    const address = at(url.ITEM_BUSINESS_ASSIGNATION_UPDATE, { businessId, itemId, itemAssignationId });
    return this.put(address, assignation, one(ItemAssignation));
  }

  updateItemAssignationExtended(businessId: Id, itemAssignationId: Id, assignation: ItemAssignation, file: Upload) {
    const address = at(url.ITEM_BUSINESS_ASSIGNATION_UPDATE_EXTENDED, { businessId, itemAssignationId });
    return this.post(address, assignationForm(file, assignation), one(ItemAssignation));
  }

  deleteItemAssignation(businessId: Id, itemAssignationId: Id) {
    return this.delete(at(url.ITEM_BUSINESS_ASSIGNATION_DELETE, { businessId, itemAssignationId }), nothing);
  }
}
