/*
 * Keeps what somebody who works alone has instead of a business: a brand inside her user row, and
 * one row each for her prices and her tax profile. Changes to the brand all end in keepBrand,
 * which lays them over what is there, so a request may bring only a part. The two reading rules
 * share one answer and differ in who may ask.
 */
import { UserBrand } from '@/models/accounts/UserBrand';
import { UserOnsite } from '@/models/accounts/UserOnsite';
import { UserTaxReceipt } from '@/models/fiscal/UserTaxReceipt';
import type { Kind, Model } from '@/models/Model';
import { businessFields } from '../../identity/people';
import type { Call } from '../../rest/call';
import type { Rules } from '../../rest/family';
import { readAs } from '../../rest/fields';
import type { Row } from '../../rest/records';
import { requireName } from '../../rest/resources';
import { type Answer, byAnybody, byCustomerToo, byStaff } from '../../rest/who';
import { keepPicture } from '../accounts';
import { withCountries } from '../accounts/references';
import { publicShop } from '../presence/storeTerms';

const idOf = ({ owner }: Call) => Number(owner.split('/')[1]);

/** The name under which she works is part of her, so that every order and receipt finds it. */
function keepBrand(call: Call, change: object): Row {
  const user = call.records.get('users', call.caller.user.id)!;
  const begun = { id: user.id, userId: user.id, createdAt: new Date().toISOString() };
  // The order decides: the first values count only where nothing is stored yet, so `createdAt`
  // stays that of the first time, and the change wins over both. Without a brand the middle part
  // adds nothing.
  const userBrand = { ...begun, ...user.userBrand, ...change };
  call.records.update(user, { userBrand });
  return userBrand;
}

const updateBrand: Answer = async call => {
  const { name, address, customerServicePhoneNumber } = readAs(UserBrand, call.body);
  // Comes before the picture is kept, so a refused name leaves no picture behind.
  requireName({ name });
  // Empty values are left out, since in the merge they would wipe what is stored. An address can
  // therefore be replaced here, but not removed.
  const given = Object.entries({ address, customerServicePhoneNumber }).filter(([, value]) => value);
  // Without a file there is no `resourceUrl` in the change, and the former picture stays.
  const picture = call.file ? { resourceUrl: (await keepPicture(call)).url } : {};
  return keepBrand(call, { name, ...withCountries(Object.fromEntries(given)), ...picture });
};

const updateBrandPicture: Answer = async call => {
  keepBrand(call, { resourceUrl: (await keepPicture(call)).url });
  return { action: 'updated' };
};

/** Of these everybody has one, which is written again and again. */
const keepOne =
  (collection: string, kind: Kind<Model>): Answer =>
  call => {
    const { records, owner, body } = call;
    // `id` and `createdAt` are taken out of what was sent, so a request can neither rename the row
    // nor change its age.
    const { id, createdAt, ...fields } = readAs(kind, body);
    const row = { ...fields, userId: idOf(call) };
    // The first row of the owner is the one; it is inserted once and updated from then on, which
    // keeps its id.
    const [known] = records.list(collection, owner);
    return known
      ? records.update(known, row)
      : records.insert(collection, owner, { ...row, createdAt: new Date().toISOString() });
  };

/** Where she works, if anywhere. */
const findBusiness: Answer = call => {
  const { records } = call;
  // Memberships are stored under their business, not under the user, so the search names no owner.
  // Of several active ones the first is taken.
  const [member] = records.list('business-users', null, { userId: idOf(call), status: 'active' });
  return member ? publicShop(records, records.get('businesses', member.businessId)) : {};
};

/** What somebody who works alone has in place of a business's profile. */
export const independentRules: Rules = {
  'PUT USER_BRAND': byStaff(updateBrand),
  'PUT USER_BRAND_EXTENDED': byStaff(updateBrand),
  'PUT USER_BRAND_IMAGE': byStaff(updateBrandPicture),
  'POST USER_ONSITE_CONFIGURATIONS': byStaff(keepOne('onsite-prices', UserOnsite)),
  'POST USER_TAX_PROFILE_CONFIGURATIONS': byStaff(keepOne('tax-profiles', UserTaxReceipt)),
  'GET USER_BUSINESS_RETRIEVE': byCustomerToo(businessFields, findBusiness),
  'GET USER_BUSINESS_RETRIEVE_PUBLIC': byAnybody(businessFields, findBusiness),
};
