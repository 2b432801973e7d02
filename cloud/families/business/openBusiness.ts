import { randomBytes } from 'node:crypto';
import { OnboardingStatus, OnboardingTypeReference } from '@/models/accounts/Onboarding';
import { BusinessType } from '@/models/business/Business';
import { TaxSettingCategory, TaxSettingType } from '@/models/prices/TaxSetting';
import type { Call } from '../../rest/call';
import { languageOf } from '../../rest/language';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { initialOptions } from '../accounts';
import { countryTaxes, UNTAXED } from '../accounts/references';

interface Opening {
  name: string;
  /** Its public name; made of the name unless given. */
  code?: string;
  type?: BusinessType;
  category?: Row | null;
  /** Fields of `businessDetail`. */
  detail: object;
  /** What it has switched on besides what every account starts with. */
  options?: object;
  meta?: object;
}

/** "Barbería Olmedo" is known as barberia-olmedo. */
function codeFor(records: Records, name: string): string {
  const words = name
    .normalize('NFD')
    .toLowerCase()
    .replace(/[^a-z0-9\s-]/g, '')
    .trim()
    .split(/[\s-]+/);
  const code = words.filter(Boolean).join('-').slice(0, 40);
  const isFree = code && !records.list('businesses', 'system', { code }).length;
  return isFree ? code : [code, randomBytes(3).toString('hex')].filter(Boolean).join('-');
}

/** All that a business consists of on its first day, a demo shop as well as one that somebody registers. */
export function openBusiness(records: Records, opening: Opening): OwnerPath {
  const { name, code = codeFor(records, name), type = BusinessType.REGISTERED, category = null } = opening;
  const createdAt = new Date().toISOString();
  const businessDetail = { ...opening.detail, createdAt };
  const business = { name, code, type, businessCategory: category, businessDetail, createdAt };
  const { id: businessId } = records.insert('businesses', 'system', business);
  const owner: OwnerPath = `businesses/${businessId}`;
  records.insert('entity-options', owner, { ...initialOptions, ...opening.options, businessId });
  records.insert('entity-meta', owner, { businessId, entityMetaType: 'business', ...opening.meta });
  return owner;
}

const terms = { businessPercent: 100, provider: true, seller: true, tip: true, commission: false };

/** A new member, on the terms that hold for everybody until somebody changes them. */
export const admit = (records: Records, owner: OwnerPath, userId: number, member: object): Row =>
  records.insert('business-users', owner, { ...terms, userId, businessId: Number(owner.split('/')[1]), ...member });

/** Until it is completed, the business is found by nobody and can be discarded. */
export function beginOnboarding(records: Records, owner: OwnerPath, type: BusinessType) {
  const { TEAM_GROUP, GENERIC_BUSINESS } = OnboardingTypeReference;
  records.insert('onboardings', owner, {
    businessId: Number(owner.split('/')[1]),
    status: OnboardingStatus.IN_PROGRESS,
    onboardingType: { type: type === BusinessType.TEAM ? TEAM_GROUP : GENERIC_BUSINESS, onboardingDescriptors: [] },
    createdAt: new Date().toISOString(),
  });
}

export const isBeingSetUp = (records: Records, owner: OwnerPath) =>
  records.list('onboardings', owner).some(({ status }) => status !== OnboardingStatus.COMPLETED);

/** The taxes of that country, with the one that such a trade charges marked: without it the first sale would lack its tax. */
export function takeCountryTaxes({ records, owner, exchange }: Call, country: { id: number } | null, trade: string) {
  for (const old of records.list('taxes', owner)) records.remove(old.id);
  const taxes = countryTaxes.filter(({ countryId }) => countryId === country?.id);
  const usual = !UNTAXED.includes(trade) && (taxes.find(({ trades }) => trades?.includes(trade)) ?? taxes[0]);
  for (const tax of taxes) {
    const { name, names, rate } = tax;
    records.insert('taxes', owner, {
      businessId: Number(owner.split('/')[1]),
      name: names?.[languageOf(exchange)] ?? name,
      rate,
      type: TaxSettingType.ITEM,
      category: TaxSettingCategory.TAX,
      default: tax === usual,
      enabled: true,
      generateTips: false,
      createdAt: new Date().toISOString(),
    });
  }
}
