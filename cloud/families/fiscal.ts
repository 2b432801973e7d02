import { missing } from '../rest/call';
import type { Family } from '../rest/family';
import { type Answer, byManager, byStaff } from '../rest/who';
import { issueTaxReceipt, setTaxReceiptSequence, taxReceiptSequences } from './orders/taxReceipts';
import { orderView } from './orders/view';

/** Nobody here talks to a tax office, so no account is registered with one. */
const verifactuStatus: Answer = () => ({ enabled: false });

const taxDetail: Answer = ({ records, owner }) => {
  const business = records.get('businesses', Number(owner.split('/')[1]));
  if (!business) throw missing();
  return { taxId: business.businessDetail?.taxId ?? null };
};

const issueForOrder: Answer = call => {
  const order = issueTaxReceipt(call);
  return orderView(call.records, call.records.ownerOf(order.id)!, order);
};

export const fiscal: Family = {
  rules: {
    'GET PAYMENTS_BUSINESS_TAX_RECEIPT_SEQUENCE': byStaff(taxReceiptSequences),
    'PUT PAYMENTS_BUSINESS_TAX_RECEIPT_SEQUENCE': byManager(setTaxReceiptSequence),
    'PUT ORDER_BUSINESS_TAX_RECEIPT_GENERATE': byStaff(issueForOrder),
    'GET BUSINESS_VERIFACTU_STATUS': byStaff(verifactuStatus),
    'GET BUSINESS_TAX_DETAIL': byStaff(taxDetail),
  },
};
