import { inventory } from '@/foundation/texts/inventories/inventory';
import { textsOf } from '@/foundation/texts/Localization';
import { word } from '@/foundation/texts/word';
import { OnboardingStatus } from '@/models/accounts/Onboarding';
import { BusinessType } from '@/models/business/Business';
import { BusinessDetail } from '@/models/business/BusinessDetail';
import { CustomerType } from '@/models/customers/Customer';
import { Country } from '@/models/places/Country';
import { Currency } from '@/models/places/Currency';
import type { TaxSetting } from '@/models/prices/TaxSetting';
import { usualTaxes } from '@/models/prices/usualTaxes';
import { BusinessUserRole, BusinessUserStatus } from '@/models/team/BusinessUser';
import { Refusal } from '../../http';
import { businessFields, publicBusiness } from '../../identity/people';
import { type Call, missing } from '../../rest/call';
import type { Rules } from '../../rest/family';
import { readAs } from '../../rest/fields';
import { inLanguageOf } from '../../rest/language';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { requireName } from '../../rest/resources';
import { shown } from '../../rest/shown';
import { type Answer, byCustomerToo, byManager, byStaff } from '../../rest/who';
import { businessView, heldBusiness, keepPicture } from '../accounts';
import { changeAddress, countryOf, withCountries } from '../accounts/references';
import { categories, sellsOverCounter } from './categories';
import { finder } from './finder';
import { admit, beginOnboarding, isBeingSetUp, openBusiness, takeCountryTaxes } from './openBusiness';

const texts = textsOf(inventory, word);

const idOf = (owner: OwnerPath) => Number(owner.split('/')[1]);
const businessOf = ({ records, owner }: Call): Row => records.get('businesses', idOf(owner))!;

const categoryNamed = (id: unknown): Row => {
  const category = categories.find(one => one.id === Number(id));
  if (!category) throw missing();
  return category;
};

/** What somebody has written of her business, as its record keeps it. */
function readProfile({ body }: Call) {
  const name = String(body.name ?? '').trim();
  requireName({ name });
  const { taxId, url, phoneNumber, customerServicePhoneNumber } = readAs(BusinessDetail, body);
  const given = Object.entries({ taxId, url, phoneNumber, customerServicePhoneNumber });
  return { name, detail: withCountries(Object.fromEntries(given.filter(([, value]) => value !== undefined))) };
}

/** What is written on a shelf there is what people pay; elsewhere the tax comes on top. */
const WITH_TAX: (Currency | null)[] = [Currency.EUR, Currency.GBP, Currency.DOP];

/** Restaurants and cafés, as card networks number them: some of their guests stay, others take it along. */
const TO_STAY_OR_TO_GO = ['5812', '5814'];

/**
 * The country in which it stands decides what money it takes, and what its prices mean; its trade what it is taxed with,
 * whether each service is somebody's, who is tipped for it, and whether its sales are of several kinds.
 */
function settleIn(call: Call, country: Row | null) {
  const { records, owner } = call;
  const business = businessOf(call);
  takeCountryTaxes(call, country, business.businessCategory?.mcc);
  const currency = country ? new Country().deserialize(country).getCurrency() : null;
  records.update(business, { businessDetail: { ...business.businessDetail, currency } });
  // Guests reckon a tip from what they pay.
  const isWithTax = WITH_TAX.includes(currency);
  // Whoever has served can be tipped, and gets tip and commission also for those who came without an appointment.
  const isByName = !!business.businessCategory?.professionalRequired;
  const orderTypeRequired = TO_STAY_OR_TO_GO.includes(business.businessCategory?.mcc);
  const begins = {
    taxSaleIncluded: isWithTax,
    saleTipIncludeTax: isWithTax,
    saleTip: isByName,
    assignationRequired: isByName,
    orderTypeRequired,
  };
  for (const options of records.list('entity-options', owner)) records.update(options, begins);
  // What was taken from a list of its trade before carries the taxes that have just gone.
  const taxIds = usualTaxes(records.list('taxes', owner) as (Row & TaxSetting)[], []).map(({ id }) => id);
  for (const item of records.list('items', owner))
    records.update(item, { currency, itemTaxIds: item.allowedTaxes === false ? [] : taxIds });
}

/** Who buys without a name, and the one place in which most shops keep everything: nobody has to describe them first. */
function furnish(records: Records, owner: OwnerPath) {
  const businessId = idOf(owner);
  const createdAt = new Date().toISOString();
  const anybody = { fullName: texts.word_general, type: CustomerType.PERSON, default: true };
  records.insert('customers', owner, { ...anybody, ownerType: 'professional', ownerBusinessId: businessId, createdAt });
  records.insert('warehouses', owner, { name: texts.inventory_warehouse, businessId, createdAt });
}

/** Whoever registers a business is its administrator. */
const create: Answer = async call => {
  const { records, caller, body } = call;
  const { name, detail } = readProfile(call);
  const type = body.businessType === BusinessType.TEAM ? BusinessType.TEAM : BusinessType.REGISTERED;
  const country = detail.phoneNumber?.country ?? countryOf('us');
  const owner = records.atomically(() => {
    const opened = openBusiness(records, {
      name,
      type,
      detail: { ...detail, address: { country } },
      meta: {
        allowedCardPayment: body.allowCardPresentPayments === true,
        allowedServiceTypeLocal: true,
        serviceProvider: true,
      },
    });
    const role = BusinessUserRole.ADMINISTRATOR;
    // Whoever leads a team gives nothing of her own work away.
    const share = type === BusinessType.TEAM ? { businessPercent: 0 } : {};
    admit(records, opened, caller.user.id, { role, status: BusinessUserStatus.ACTIVE, ...share });
    beginOnboarding(records, opened, type);
    settleIn({ ...call, owner: opened }, country);
    inLanguageOf(call, () => furnish(records, opened));
    records.update(records.get('users', caller.user.id)!, { type: 'professional' });
    return opened;
  });
  if (call.file) await pictureOf({ ...call, owner });
  return businessView(records, idOf(owner));
};

async function pictureOf(call: Call) {
  const { url: resourceUrl } = await keepPicture(call);
  call.records.update(businessOf(call), { resourceUrl });
}

const update: Answer = async call => {
  const { name, detail } = readProfile(call);
  const business = businessOf(call);
  call.records.update(business, { name, businessDetail: { ...business.businessDetail, ...detail } });
  if (call.file) await pictureOf(call);
  return heldBusiness(call, business.id);
};

const updateAddress: Answer = call => {
  const business = businessOf(call);
  const { address: old } = business.businessDetail ?? {};
  const address = changeAddress(old, call.body);
  call.records.update(business, { businessDetail: { ...business.businessDetail, address } });
  // Once it sells, its money and its taxes are its own affair.
  const { country } = address;
  if (country?.id !== old?.country?.id && isBeingSetUp(call.records, call.owner)) settleIn(call, country);
  return address;
};

const updateCommercialAddress: Answer = call => {
  const { commercialAddress } = readAs(BusinessDetail, { commercialAddress: call.body.address ?? null });
  const business = businessOf(call);
  const detail = { ...business.businessDetail, ...withCountries({ commercialAddress }) };
  call.records.update(business, { businessDetail: detail });
  return { action: 'updated' };
};

const updateCategory: Answer = call => {
  const { records, owner, body } = call;
  const businessCategory = categoryNamed(body.businessCategoryId);
  const { businessDetail } = records.update(businessOf(call), { businessCategory });
  if (isBeingSetUp(records, owner)) {
    settleIn(call, businessDetail?.address?.country ?? null);
    // Until she says otherwise, its founder works as most in that trade do.
    const provider = !sellsOverCounter(businessCategory);
    for (const member of records.list('business-users', owner)) records.update(member, { provider });
  }
  return { action: 'updated' };
};

/** What a professional does herself, whatever the business does. */
const updateOwnCategory: Answer = ({ records, caller, body }) => {
  const me = records.get('users', caller.user.id)!;
  records.update(me, { businessCategory: categoryNamed(body.businessCategoryId) });
  return { action: 'updated' };
};

// From the first step to the last ------------------------------------------------------------------------------------

const complete: Answer = ({ records, owner }) => {
  for (const onboarding of records.list('onboardings', owner))
    records.update(onboarding, { status: OnboardingStatus.COMPLETED });
  for (const meta of records.list('entity-meta', owner)) records.update(meta, { onboarded: true });
  return { action: 'updated' };
};

/** A business that has opened has sold: nobody makes that undone. */
const discard: Answer = ({ records, owner }) => {
  if (!isBeingSetUp(records, owner)) throw new Refusal(409, 'business/opened', 'This business has opened already');
  records.removeAccount(owner);
  return { action: 'deleted' };
};

/** What the launcher hides while a business has no use for it, by the entries that were chosen. */
const switches: Record<string, (chosen: Set<string>) => boolean> = {
  appointmentHide: chosen => !['calendar', 'services', 'add_service'].some(app => chosen.has(app)),
  tableManagement: chosen => chosen.has('tables'),
  cashReconciliation: chosen => chosen.has('cash'),
};

const chooseApps: Answer = ({ records, owner, body }) => {
  const chosen = new Set<string>([body.apps ?? []].flat().map(String));
  const options = Object.entries(switches).map(([option, isOn]) => [option, isOn(chosen)]);
  // From then on this step is behind her, on every device.
  for (const row of records.list('onboardings', owner)) records.update(row, { apps: [...chosen] });
  for (const row of records.list('entity-options', owner)) records.update(row, Object.fromEntries(options));
  for (const row of records.list('entity-meta', owner))
    records.update(row, { allowedSubscriptions: chosen.has('memberships') });
  return { action: 'updated' };
};

// Found by others ----------------------------------------------------------------------------------------------------

const FOUND = 25;

const search: Answer = ({ records, query }) => {
  const { letters, isMeant } = finder(query.get('term'));
  if (letters < 2) return { businesses: [] };
  const found = records
    .list('businesses', 'system')
    .filter(({ id, name }) => isMeant(name) && !isBeingSetUp(records, `businesses/${id}`));
  return { businesses: found.slice(0, FOUND).map(publicBusiness) };
};

const opened = {
  ...businessFields,
  onboardings: shown('id businessId status', { onboardingType: shown('id type') }),
};

/** A business's own account, from its registration on. */
export const profileRules: Rules = {
  'POST BUSINESS_CREATE_PROFILE': byCustomerToo(opened, create),
  'POST BUSINESS_CREATE_PROFILE_EXTENDED': byCustomerToo(opened, create),
  'PUT BUSINESS_UPDATE_PROFILE': byManager(update),
  'PUT BUSINESS_UPDATE_PROFILE_EXTENDED': byManager(update),
  'GET BUSINESS_EXTENDED': byManager(call => heldBusiness(call, idOf(call.owner))),
  'GET BUSINESS_SUMMARY': byStaff(call => heldBusiness(call, idOf(call.owner))),
  'PUT BUSINESS_UPDATE_ADDRESS': byManager(updateAddress),
  'PUT BUSINESS_UPDATE_ADDRESS_BASIC': byManager(updateAddress),
  'PUT BUSINESS_UPDATE_COMMERCIAL_ADDRESS': byManager(updateCommercialAddress),
  'PUT BUSINESS_UPDATE_CATEGORY': byManager(updateCategory),
  'PUT USER_UPDATE_CATEGORY': byStaff(updateOwnCategory),
  'PUT BUSINESS_UPDATE_ONBOARDING': byManager(complete),
  'DELETE BUSINESS_DELETE_ONBOARDING': byManager(discard),
  'POST BUSINESS_ONBOARDING_LAUNCHER': byManager(chooseApps),
  'GET BUSINESS_AUTOCOMPLETE': byCustomerToo({ businesses: businessFields }, search),
};
