/*
 * Answers what trades there are, who stands for a business and who owns it. Industries and
 * categories come from fixed lists; the records only tell which categories are in use. Owners are
 * written in two ways, as the representative or as a plain resource, and both pass checkShare
 * before their row is stored, which keeps the shares of a business within 100.
 */
import { BusinessOwner } from '@/models/business/BusinessOwner';
import { Refusal } from '../http';
import { type Call, ownRecord } from '../rest/call';
import type { Family } from '../rest/family';
import type { Row } from '../rest/records';
import { shown } from '../rest/shown';
import { type Answer, byCustomerToo, byManager } from '../rest/who';
import { withCountries } from './accounts/references';
import { categories, industries } from './business/categories';
import { independentRules } from './business/independent';
import { profileRules } from './business/profile';

const categoryFields = shown(
  'id nameEn nameEs color resourceUrl businessIndustryId professionalRequired vehicleRequired petRequired mcc',
);

/**
 * The test gets the call as well, so it can go by the query or by the records.
 */
const listCategories =
  (isWanted: (category: Row, call: Call) => boolean): Answer =>
  call => ({ businessCategories: categories.filter(one => isWanted(one, call)) });

/**
 * Without the parameter every category passes. It arrives as text and is made a number; text that
 * is none becomes NaN, equals no id and gives an empty list.
 */
const isOfIndustry = ({ businessIndustryId }: Row, { query }: Call) =>
  !query.has('businessIndustryId') || businessIndustryId === Number(query.get('businessIndustryId'));

const isInUse = ({ id }: Row, { records }: Call) =>
  records.list('businesses', 'system').some(({ businessCategory }) => businessCategory?.id === id);

/** Everybody who owns something of it owns more than nothing, and all together not more than all. */
function checkShare({ records, owner }: Call, row: Record<string, any>) {
  const share = Number(row.ownership);
  // A row that is changed must not count twice: with owners at 60 and 40, raising the 40 to 41 is
  // judged as 60 + 41 and refused.
  const others = records.list('owners', owner).filter(({ id }) => id !== row.id);
  const sum = others.reduce((total, one) => total + Number(one.ownership ?? 0), share);
  // Written as a negation so that NaN, from a missing or unreadable share, is refused too; `share
  // <= 0` would let it pass.
  if (!(share > 0) || sum > 100)
    throw new Refusal(400, 'business_owner/ownership', 'The shares are above 0 and at most 100 together');
  return row;
}

/** Who stands for the business towards banks and offices is one of its people, and is written among its owners. */
const updateRepresentative: Answer = call => {
  const { records, owner, body } = call;
  const [member] = records.list('business-users', owner, { userId: Number(body.userId) });
  const user = records.get('users', ownRecord(call, 'business-users', member?.id).userId)!;
  const businessId = Number(owner.split('/')[1]);
  const business = records.get('businesses', businessId)!;
  // Found by user, so naming the same person again changes her row instead of adding a second one.
  const [known] = records.list('owners', owner, { userId: user.id });
  const { firstName, lastName, email } = user;
  const { userRelationship, ownership } = body;
  // The known row comes first: its id keeps her former share out of the sum, and its other fields
  // survive. A refusal here comes before both writes, so the structure stays as it was.
  const row = checkShare(call, {
    ...known,
    businessId,
    userId: user.id,
    firstName,
    lastName,
    email,
    userRelationship,
    ownership,
  });
  // The details are written as one value, so the present ones are spread in to keep them. A body
  // without a structure sets it to null.
  records.update(business, { businessDetail: { ...business.businessDetail, structure: body.structure ?? null } });
  return known
    ? records.update(known, row)
    : records.insert('owners', owner, { ...row, createdAt: new Date().toISOString() });
};

/** What businesses are, do and are called, and who they belong to. */
export const business: Family = {
  rules: {
    ...profileRules,
    ...independentRules,
    'GET BUSINESS_INDUSTRIES': byCustomerToo({ businessIndustries: shown('id nameEn nameEs icon mcc') }, () => ({
      businessIndustries: industries,
    })),
    'GET BUSINESS_CATEGORIES': byCustomerToo({ businessCategories: categoryFields }, listCategories(isOfIndustry)),
    'GET BUSINESS_CATEGORIES_USED': byCustomerToo({ businessCategories: categoryFields }, listCategories(isInUse)),
    'PUT BUSINESS_UPDATE_REPRESENTATIVE': byManager(updateRepresentative),
  },
  resources: {
    owners: byManager({
      model: BusinessOwner,
      list: 'owners',
      unnamed: true,
      secret: true,
      prepare: (call, owner) => checkShare(call, withCountries(owner)),
    }),
  },
};
