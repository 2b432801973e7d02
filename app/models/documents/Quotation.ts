import type { OneOf } from '../Model';

export const QuotationStatus = {
  DRAFT: 'draft', // assumed
  OPEN: 'open', // assumed
  /** An invoice or order was made of it. */
  CONVERTED: 'converted', // assumed
  CANCELED: 'canceled', // assumed
} as const;
export type QuotationStatus = OneOf<typeof QuotationStatus>;
