import { getTaxReceiptAttributes } from '@/foundation/captions/fiscalAttributes';
import { TaxReceiptType } from '@/models/fiscal/values';

const { DO_01, DO_02, DO_14, DO_15, DO_31, DO_32, DO_44, DO_45 } = TaxReceiptType;

/** The tax receipts that are made out to a buyer, on paper and electronic. */
export const receiptChoices = () =>
  [DO_01, DO_02, DO_14, DO_15, DO_31, DO_32, DO_44, DO_45].map(type => ({
    title: getTaxReceiptAttributes(type).text,
    value: type,
  }));
