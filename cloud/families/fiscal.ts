import { missing, type Rules } from '../rest/call';

export const fiscalRules: Rules = {
  /** Nobody here talks to a tax office, so no account is registered with one. */
  'GET BUSINESS_VERIFACTU_STATUS': () => ({ enabled: false }),
  'GET USER_VERIFACTU_STATUS': () => ({ enabled: false }),

  'GET BUSINESS_TAX_DETAIL': ({ records, owner }) => {
    const business = records.get('businesses', Number(owner.split('/')[1]));
    if (!business) throw missing();
    return { taxId: business.businessDetail?.taxId ?? null };
  },
};
