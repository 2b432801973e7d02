import type { OneOf } from '../Model';

/** The Dominican tax receipts, by the two digits that their sequences begin with. */
export const TaxReceiptType = {
  DO_01: 'do-01', // assumed
  DO_02: 'do-02', // assumed
  DO_03: 'do-03', // assumed
  DO_04: 'do-04', // assumed
  DO_11: 'do-11', // assumed
  DO_12: 'do-12', // assumed
  DO_13: 'do-13', // assumed
  DO_14: 'do-14', // assumed
  DO_15: 'do-15', // assumed
  DO_16: 'do-16', // assumed
  DO_17: 'do-17', // assumed
  DO_31: 'do-31', // assumed
  DO_32: 'do-32', // assumed
  DO_33: 'do-33', // assumed
  DO_34: 'do-34', // assumed
  DO_41: 'do-41', // assumed
  DO_43: 'do-43', // assumed
  DO_44: 'do-44', // assumed
  DO_45: 'do-45', // assumed
  DO_46: 'do-46', // assumed
  DO_47: 'do-47', // assumed
  DO_ECF: 'do-ecf', // assumed
} as const;
export type TaxReceiptType = OneOf<typeof TaxReceiptType>;
