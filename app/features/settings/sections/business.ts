/*
 * Declares the business settings when the module loads: `option` turns each row into a plain
 * record and `section` puts its own id on copies of them. The session is not read at that moment,
 * since the two `value` functions wait until they are called. Rows fall into two groups: profile,
 * address and owners need `administrator` with `business_entity`, while brand, on-site and tax
 * need `no_business_users`.
 */
import { businessOpening } from '@/foundation/texts/businesses/businessOpening';
import { businessProfile } from '@/foundation/texts/businesses/businessProfile';
import { independent } from '@/foundation/texts/independent';
import { ownership } from '@/foundation/texts/ownership';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { optionsWith, screen, section } from '../setting';

const option = optionsWith(businessOpening, businessProfile, independent, ownership);

export const businessSection = section(
  'business',
  'settings_business',
  'domain',
  ['professional_mode'],
  option('profile', 'business_profile', 'storefront-outline', screen(Screens.BUSINESS_PROFILE_DETAIL), {
    subtitleKey: 'business_profile_subtitle',
    conditions: ['administrator', 'business_entity'],
    notShared: true,
    wordsKey: 'business_profile_words',
  }),
  option('brand', 'independent_brand', 'storefront-outline', screen(Screens.BRAND_INFORMATION), {
    subtitleKey: 'independent_brand_subtitle',
    // With no user, or a user without a brand, this gives undefined, which `value` allows. Being a
    // function, it picks up a changed brand name at the next call.
    value: () => ApplicationManager.getInstance().getUser()?.userBrand?.name,
    conditions: ['no_business_users'],
    wordsKey: 'independent_brand_words',
  }),
  option('onsite', 'independent_onsite', 'car-outline', screen(Screens.ONSITE_CONFIGURATION), {
    subtitleKey: 'independent_onsite_subtitle',
    conditions: ['no_business_users'],
    wordsKey: 'independent_onsite_words',
  }),
  option('tax_profile', 'independent_tax', 'file-document-outline', screen(Screens.TAX_PROFILE), {
    subtitleKey: 'independent_tax_subtitle',
    conditions: ['no_business_users'],
    wordsKey: 'independent_tax_words',
  }),
  option('place', 'business_dba_address', 'map-marker-outline', screen(Screens.BUSINESS_COMMERCIAL_ADDRESS), {
    subtitleKey: 'business_dba_subtitle',
    // Each step may be missing, so a business without details or an address gives undefined and
    // does not throw.
    value: () => ApplicationManager.getInstance().getBusiness()?.businessDetail?.commercialAddress?.getSanitizedText(),
    conditions: ['administrator', 'business_entity'],
    notShared: true,
    wordsKey: 'business_dba_words',
  }),
  option('owners', 'ownership_title', 'account-tie-outline', screen(Screens.PERCENT_OWNER, {}), {
    conditions: ['administrator', 'business_entity'],
    notShared: true,
  }),
);
