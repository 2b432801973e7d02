import type { OneOf } from '../Model';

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
