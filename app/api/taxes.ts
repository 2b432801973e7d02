import { Tag } from '@/models/catalog/Tag';
import { TaxSetting } from '@/models/prices/TaxSetting';
import { ActionResponse, type SimpleActionResponse } from '@/models/SimpleActionResponse';
import { ApiCore, type Code, type Id } from './core/ApiCore';
import { list, one, simple } from './core/answers';

const taxRecord = (tax: TaxSetting) => ({
  name: tax.name,
  type: tax.type,
  rate: tax.rate,
  fixed: tax.fixed,
  enabled: tax.enabled,
  default: tax.default,
  category: TaxSetting.resolveCategory(tax),
  autoQuickOrder: tax.autoQuickOrder,
  autoDineIn: tax.autoDineIn,
  autoTakeOut: tax.autoTakeOut,
  autoDelivery: tax.autoDelivery,
  generateTips: tax.generateTips === true,
});

const tagRecord = (tag: Tag) => ({
  name: tag.name,
  type: tag.type,
  printerId: tag.printerId,
  printerDetails: tag.printerDetails,
  workstationId: tag.workstationId,
  workstationDetails: tag.workstationDetails,
  estimatedCompletionTime: tag.estimatedCompletionTime,
  startAfterTime: tag.startAfterTime,
  triggerAfterPayment: tag.triggerAfterPayment,
  showReceiptHeaders: tag.showReceiptHeaders,
  showReceiptOrderInformation: tag.showReceiptOrderInformation,
  printTwoCopies: tag.printTwoCopies,
  printOnlyChanges: tag.printOnlyChanges,
  command: tag.command,
  onlineProxyId: tag.onlineProxyId,
  onlineProxyDetails: tag.onlineProxyDetails,
});

const isSupported = ({ action }: SimpleActionResponse) => action === ActionResponse.SUPPORT;
const readSupport = (body: unknown) => isSupported(simple(body));

/** Taxes and fees, whether a business issues tax receipts, and the tags that route its tickets. */
export class TaxesApi extends ApiCore {
  retrieveTaxes(userId: Id, businessId: Id) {
    const key = userId ? 'TAXES_USERS_RETRIEVE' : 'TAXES_BUSINESS_RETRIEVE';
    return this.call(key, { userId, businessId }, {}, list(TaxSetting, 'taxes'));
  }

  retrieveTax(userId: Id, businessId: Id, taxId: Id) {
    const key = userId ? 'TAXES_USERS_GET' : 'TAXES_BUSINESS_GET';
    return this.call(key, { userId, businessId, taxId }, {}, one(TaxSetting));
  }

  createTax(userId: Id, businessId: Id, tax: TaxSetting) {
    const key = userId ? 'TAXES_USERS_CREATE' : 'TAXES_BUSINESS_CREATE';
    return this.call(key, { userId, businessId }, { method: 'POST', body: taxRecord(tax) }, one(TaxSetting));
  }

  updateTax(userId: Id, businessId: Id, tax: TaxSetting) {
    const key = userId ? 'TAXES_USERS_UPDATE' : 'TAXES_BUSINESS_UPDATE';
    const call = { method: 'PUT', body: taxRecord(tax) } as const;
    return this.call(key, { userId, businessId, taxId: tax.id }, call, one(TaxSetting));
  }

  /** Links the tax to every item of the catalog. */
  applyTaxToAll(userId: Id, businessId: Id, taxId: Id) {
    const key = userId ? 'TAXES_USERS_APPLY' : 'TAXES_BUSINESS_APPLY';
    return this.call(key, { userId, businessId, taxId }, { method: 'POST', body: {} }, simple);
  }

  deleteTax(userId: Id, businessId: Id, taxId: Id) {
    const key = userId ? 'TAXES_USERS_DELETE' : 'TAXES_BUSINESS_DELETE';
    return this.call(key, { userId, businessId, taxId }, { method: 'DELETE' }, simple);
  }

  retrieveTaxSupport(businessId: Id) {
    return this.call('BUSINESS_TAX_RECEIPT_SUPPORT', { businessId }, {}, readSupport);
  }

  retrieveTaxSupportPublic(businessCode: Code) {
    return this.call('BUSINESS_TAX_RECEIPT_SUPPORT_PUBLIC', { businessCode }, {}, readSupport);
  }

  // Tags ---------------------------------------------------------------------------------------------------------------

  retrieveTags(userId: Id, businessId: Id) {
    const key = userId ? 'TAGS_USERS_RETRIEVE' : 'TAGS_BUSINESS_RETRIEVE';
    return this.call(key, { userId, businessId }, {}, list(Tag, 'tags'));
  }

  retrieveTag(userId: Id, businessId: Id, tagId: Id) {
    return this.call(userId ? 'TAGS_USERS_GET' : 'TAGS_BUSINESS_GET', { userId, businessId, tagId }, {}, one(Tag));
  }

  retrieveTagsPublic(userCode: Code, businessCode: Code) {
    const key = userCode ? 'TAGS_USERS_RETRIEVE_PUBLIC' : 'TAGS_BUSINESS_RETRIEVE_PUBLIC';
    return this.call(key, { userCode, businessCode }, {}, list(Tag, 'tags'));
  }

  retrieveTagPublic(userCode: Code, businessCode: Code, tagId: Id) {
    const key = userCode ? 'TAGS_USERS_GET_PUBLIC' : 'TAGS_BUSINESS_GET_PUBLIC';
    return this.call(key, { userCode, businessCode, tagId }, {}, one(Tag));
  }

  createTag(userId: Id, businessId: Id, tag: Tag) {
    const key = userId ? 'TAGS_USERS_CREATE' : 'TAGS_BUSINESS_CREATE';
    return this.call(key, { userId, businessId }, { method: 'POST', body: tagRecord(tag) }, one(Tag));
  }

  updateTag(userId: Id, businessId: Id, tag: Tag) {
    const key = userId ? 'TAGS_USERS_UPDATE' : 'TAGS_BUSINESS_UPDATE';
    const call = { method: 'PUT', body: tagRecord(tag) } as const;
    return this.call(key, { userId, businessId, tagId: tag.id }, call, one(Tag));
  }

  deleteTag(userId: Id, businessId: Id, tagId: Id) {
    const key = userId ? 'TAGS_USERS_DELETE' : 'TAGS_BUSINESS_DELETE';
    return this.call(key, { userId, businessId, tagId }, { method: 'DELETE' }, simple);
  }

  /** The tagged items are exactly these afterwards. */
  createTagItemAssignationBatch(userId: Id, businessId: Id, tagId: Id, itemIds: number[]) {
    const key = userId ? 'TAGS_USERS_BATCH_ASSIGN' : 'TAGS_BUSINESS_BATCH_ASSIGN';
    return this.call(key, { userId, businessId, tagId }, { method: 'POST', body: { itemIds } }, simple);
  }

  createTagSubscriptionAssignationBatch(userId: Id, businessId: Id, tagId: Id, subscriptionIds: number[]) {
    const key = userId ? 'TAGS_USERS_BATCH_SUBSCRIPTIONS' : 'TAGS_BUSINESS_BATCH_SUBSCRIPTIONS';
    return this.call(key, { userId, businessId, tagId }, { method: 'POST', body: { subscriptionIds } }, simple);
  }
}
