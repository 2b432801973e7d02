import { missing } from '../rest/call';
import type { Family } from '../rest/family';
import { type Answer, byStaff } from '../rest/who';

/** Nobody here talks to a tax office, so no account is registered with one. */
const verifactuStatus: Answer = () => ({ enabled: false });

const taxDetail: Answer = ({ records, owner }) => {
  const business = records.get('businesses', Number(owner.split('/')[1]));
  if (!business) throw missing();
  return { taxId: business.businessDetail?.taxId ?? null };
};

export const fiscal: Family = {
  rules: {
    'GET BUSINESS_VERIFACTU_STATUS': byStaff(verifactuStatus),
    'GET BUSINESS_TAX_DETAIL': byStaff(taxDetail),
  },
};
