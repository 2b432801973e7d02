/** What the looks of documents need to know of them, without the records themselves. */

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

export const InvoicePaymentStatus = {
  PENDING: 'pending',
  PARTIAL: 'partial',
  COMPLETED: 'completed',
  REFUNDED: 'refunded',
} as const;
export type InvoicePaymentStatus = OneOf<typeof InvoicePaymentStatus>;

export const QuotationStatus = {
  DRAFT: 'draft', // assumed
  OPEN: 'open', // assumed
  /** An invoice or order was made of it. */
  CONVERTED: 'converted', // assumed
  CANCELED: 'canceled', // assumed
} as const;
export type QuotationStatus = OneOf<typeof QuotationStatus>;

export const ExpenseType = {
  RENT: 'rent',
  UTILITIES: 'utilities',
  PAYROLL: 'payroll',
  SUPPLIES: 'supplies',
  REPAIRS: 'repairs',
  MARKETING: 'marketing',
  FEES: 'fees',
  FIXED_ASSETS: 'fixed-assets',
  FINANCIAL: 'financial',
  EXTRAORDINARY: 'extraordinary',
  COST_OF_SALES: 'cost-of-sales',
  ASSET_ACQUISITIONS: 'asset-acquisitions',
  INSURANCE: 'insurance',
  OTHER: 'other',
} as const;
export type ExpenseType = OneOf<typeof ExpenseType>;

export const ExpenseStatus = {
  DRAFT: 'draft', // assumed
  OPEN: 'open', // assumed
  PAID: 'paid', // assumed
  VOID: 'void', // assumed
  CANCELED: 'canceled', // assumed
} as const;
export type ExpenseStatus = OneOf<typeof ExpenseStatus>;

export const ExpensePaymentStatus = {
  PENDING: 'pending', // assumed
  PARTIAL: 'partial', // assumed
  COMPLETED: 'completed', // assumed
} as const;
export type ExpensePaymentStatus = OneOf<typeof ExpensePaymentStatus>;

export const ExpensePaymentType = {
  CASH: 'cash', // assumed
  CARD: 'card', // assumed
  BANK_TRANSFER: 'bank-transfer', // assumed
} as const;
export type ExpensePaymentType = OneOf<typeof ExpensePaymentType>;
