import type { OneOf } from '../Model';

/** How the invoice came about. */
export const InvoiceType = {
  BALANCE_RENEWAL: 'balance-renewal',
  QUICK_INVOICE: 'quick-invoice',
  ON_DEMAND: 'on-demand',
} as const;
export type InvoiceType = OneOf<typeof InvoiceType>;

export const InvoiceStatus = {
  DRAFT: 'draft',
  OPEN: 'open',
  PAID: 'paid',
  VOID: 'void',
  CANCELED: 'canceled',
} as const;
export type InvoiceStatus = OneOf<typeof InvoiceStatus>;
