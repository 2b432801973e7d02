/*
 * Manages taxes and tags, and asks whether a business supports tax receipts. Writes pass through
 * `taxRecord` or `tagRecord`, which choose the fields to send, and ids travel in the address. The
 * list of taxes is read under a key from `taxesOf`, and creating, updating or deleting a tax names
 * that key as changed. Tags have no such key. The receipt questions end in a plain boolean, which
 * `readSupport` draws from the answer.
 */
import { Tag } from '@/models/catalog/Tag';
import { TaxSetting } from '@/models/prices/TaxSetting';
import { ActionResponse, type SimpleActionResponse } from '@/models/SimpleActionResponse';
import { ApiCore, type Code, type Id } from './core/ApiCore';
import { at, atOwner } from './core/address';
import { list, one, simple } from './core/answers';
import { pick } from './core/wire';
import { url } from './urls/taxes';

/**
 * The category is worked out by `TaxSetting.resolveCategory` and not copied from the tax.
 * `generateTips` is true only for a real true, so a tax without it sends false. The id is left
 * out, as `updateTax` puts it into the address.
 */
const taxRecord = (tax: TaxSetting) => ({
  ...pick(tax, 'name', 'type', 'rate', 'fixed', 'enabled', 'default'),
  ...pick(tax, 'autoQuickOrder', 'autoDineIn', 'autoTakeOut', 'autoDelivery'),
  category: TaxSetting.resolveCategory(tax),
  generateTips: tax.generateTips === true,
});

/**
 * A list of what may be sent: a new field of `Tag` has to be named here before it reaches the
 * server.
 */
const tagRecord = (tag: Tag) => ({
  ...pick(tag, 'name', 'type', 'printerId', 'printerDetails', 'onlineProxyId', 'onlineProxyDetails'),
  ...pick(tag, 'workstationId', 'workstationDetails', 'estimatedCompletionTime', 'startAfterTime', 'command'),
  ...pick(tag, 'showReceiptHeaders', 'showReceiptOrderInformation', 'printTwoCopies', 'printOnlyChanges'),
  ...pick(tag, 'triggerAfterPayment'),
});

/**
 * An answer with another action counts as a no, not as an error.
 */
const isSupported = ({ action }: SimpleActionResponse) => action === ActionResponse.SUPPORT;
/**
 * The answer is read by `simple` first and then reduced to yes or no, so callers never see the
 * response itself.
 */
const readSupport = (body: unknown) => isSupported(simple(body));

/**
 * `||` sends null, undefined and 0 to the same word: business 7 gives `taxes 7`, no business gives
 * `taxes own`. Reading and writing must build the key here, or a change would name a list that
 * nobody keeps.
 */
const taxesOf = (businessId: Id) => `taxes ${businessId || 'own'}`;

/** Taxes and fees, whether a business issues tax receipts, and the tags that route its tickets. */
export class TaxesApi extends ApiCore {
  retrieveTaxes(userId: Id, businessId: Id) {
    const keep = taxesOf(businessId);
    return this.get(atOwner(url.TAXES_USERS_RETRIEVE, { userId, businessId }), list(TaxSetting, 'taxes'), { keep });
  }

  retrieveTax(userId: Id, businessId: Id, taxId: Id) {
    return this.get(atOwner(url.TAXES_USERS_GET, { userId, businessId, taxId }), one(TaxSetting));
  }

  /**
   * Names the list's key as changed, since a new tax belongs in it.
   */
  createTax(userId: Id, businessId: Id, tax: TaxSetting) {
    const address = atOwner(url.TAXES_USERS_CREATE, { userId, businessId });
    return this.post(address, taxRecord(tax), one(TaxSetting), { changes: taxesOf(businessId) });
  }

  /**
   * Takes the id from the tax, so it must be one that was saved before.
   */
  updateTax(userId: Id, businessId: Id, tax: TaxSetting) {
    const address = atOwner(url.TAXES_USERS_UPDATE, { userId, businessId, taxId: tax.id });
    return this.put(address, taxRecord(tax), one(TaxSetting), { changes: taxesOf(businessId) });
  }

  /** Links the tax to every item of the catalog. */
  applyTaxToAll(userId: Id, businessId: Id, taxId: Id) {
    // No body is needed, since the address names the tax. The tax itself stays as it is, and no
    // key is named as changed.
    return this.post(atOwner(url.TAXES_USERS_APPLY, { userId, businessId, taxId }), {}, simple);
  }

  deleteTax(userId: Id, businessId: Id, taxId: Id) {
    const address = atOwner(url.TAXES_USERS_DELETE, { userId, businessId, taxId });
    return this.delete(address, simple, { changes: taxesOf(businessId) });
  }

  /**
   * Asks about a business alone, so there is no user to pass. The public form below differs only
   * in taking a code.
   */
  retrieveTaxSupport(businessId: Id) {
    return this.get(at(url.BUSINESS_TAX_RECEIPT_SUPPORT, { businessId }), readSupport);
  }

  retrieveTaxSupportPublic(businessCode: Code) {
    return this.get(at(url.BUSINESS_TAX_RECEIPT_SUPPORT_PUBLIC, { businessCode }), readSupport);
  }

  // Tags ---------------------------------------------------------------------------------------------------------------

  retrieveTags(userId: Id, businessId: Id) {
    // Read without a `keep` key, which is why the methods that change tags name no `changes`.
    return this.get(atOwner(url.TAGS_USERS_RETRIEVE, { userId, businessId }), list(Tag, 'tags'));
  }

  retrieveTag(userId: Id, businessId: Id, tagId: Id) {
    return this.get(atOwner(url.TAGS_USERS_GET, { userId, businessId, tagId }), one(Tag));
  }

  retrieveTagsPublic(userCode: Code, businessCode: Code) {
    return this.get(atOwner(url.TAGS_USERS_RETRIEVE_PUBLIC, { userCode, businessCode }), list(Tag, 'tags'));
  }

  retrieveTagPublic(userCode: Code, businessCode: Code, tagId: Id) {
    return this.get(atOwner(url.TAGS_USERS_GET_PUBLIC, { userCode, businessCode, tagId }), one(Tag));
  }

  createTag(userId: Id, businessId: Id, tag: Tag) {
    return this.post(atOwner(url.TAGS_USERS_CREATE, { userId, businessId }), tagRecord(tag), one(Tag));
  }

  updateTag(userId: Id, businessId: Id, tag: Tag) {
    // The id comes from the tag and goes into the address; `tagRecord` leaves it out of the body.
    return this.put(atOwner(url.TAGS_USERS_UPDATE, { userId, businessId, tagId: tag.id }), tagRecord(tag), one(Tag));
  }

  deleteTag(userId: Id, businessId: Id, tagId: Id) {
    return this.delete(atOwner(url.TAGS_USERS_DELETE, { userId, businessId, tagId }), simple);
  }

  /** The tagged items are exactly these afterwards. */
  createTagItemAssignationBatch(userId: Id, businessId: Id, tagId: Id, itemIds: number[]) {
    // Send the whole selection and not just what was added. An empty list goes out as it is.
    return this.post(atOwner(url.TAGS_USERS_BATCH_ASSIGN, { userId, businessId, tagId }), { itemIds }, simple);
  }

  /**
   * The same for membership plans, with an address and a body field of its own.
   */
  createTagSubscriptionAssignationBatch(userId: Id, businessId: Id, tagId: Id, subscriptionIds: number[]) {
    const address = atOwner(url.TAGS_USERS_BATCH_SUBSCRIPTIONS, { userId, businessId, tagId });
    return this.post(address, { subscriptionIds }, simple);
  }
}
