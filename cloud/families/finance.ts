/*
 * Ties the routes for a business's accounts, movements and payouts to the functions that answer
 * them, and describes the records behind them. The rules go through `trusted` and the resources
 * through `byManager` with the same permission, so both ways to the data ask for the same right. A
 * rule added without `trusted` would lack that check here. Accounts and payout debts are declared
 * as models only, while movements, payouts and their parts also get a list name, an order and a
 * page size.
 */
import { FinancialAccount } from '@/models/finance/FinancialAccount';
import { FinancialMovement } from '@/models/finance/FinancialMovement';
import { Payout } from '@/models/finance/Payout';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import type { Family } from '../rest/family';
import { type Answer, byManager } from '../rest/who';
import {
  closeAccount,
  createAccount,
  createMovement,
  deleteMovement,
  listAccounts,
  listMonths,
  listMovements,
  updateAccount,
  updateMovement,
} from './finance/accounts';
import { createPayout, listHistory, listOpen, listOverview, voidPayout } from './finance/payouts';
import { readSummary } from './finance/summary';

/** What the business has, and what it pays its team. */
const trusted = (answer: Answer) => byManager(BusinessRolePermissionsEnum.LAUNCHER_FINANCIAL_ACCOUNTS, answer);
/**
 * Shared by the three resources below, so that they stay alike in this. It is spread first, which
 * means that a key of the same name written after it would win. Movements and payouts are changed
 * through the rules above.
 */
const kept = { readOnly: true, secret: true, unnamed: true } as const;

/** The money outside the point of sale. */
export const finance: Family = {
  rules: {
    'GET FINANCE_BUSINESS_ACCOUNTS_RETRIEVE': trusted(listAccounts),
    'POST FINANCE_BUSINESS_ACCOUNTS_CREATE': trusted(createAccount),
    'PUT FINANCE_BUSINESS_ACCOUNTS_UPDATE': trusted(updateAccount),
    'POST FINANCE_BUSINESS_ACCOUNTS_CLOSE': trusted(closeAccount),
    'GET FINANCE_BUSINESS_ACCOUNT_MONTHS': trusted(listMonths),
    'GET FINANCE_BUSINESS_ACCOUNT_TRANSACTIONS': trusted(listMovements),
    'POST FINANCE_BUSINESS_ACCOUNT_TRANSACTIONS': trusted(createMovement),
    'PUT FINANCE_BUSINESS_ACCOUNT_TRANSACTION': trusted(updateMovement),
    'DELETE FINANCE_BUSINESS_ACCOUNT_TRANSACTION': trusted(deleteMovement),
    'GET FINANCE_BUSINESS_SUMMARY': trusted(readSummary),
    'GET FINANCE_BUSINESS_PAYOUT_OVERVIEW': trusted(listOverview),
    'GET FINANCE_BUSINESS_PAYOUT_HISTORY': trusted(listHistory),
    'GET FINANCE_BUSINESS_PAYOUTS_RETRIEVE': trusted(listOpen),
    'POST FINANCE_BUSINESS_PAYOUTS_CREATE': trusted(createPayout),
    'POST FINANCE_BUSINESS_PAYOUT_VOID': trusted(voidPayout),
  },
  models: { 'financial-accounts': FinancialAccount, 'payout-debts': 'PayoutDebt' },
  resources: {
    'financial-movements': byManager(BusinessRolePermissionsEnum.LAUNCHER_FINANCIAL_ACCOUNTS, {
      ...kept,
      model: FinancialMovement,
      list: 'transactions',
      filters: ['financialAccountId', 'status'],
      order: ['-transactionDate'],
      page: 20,
    }),
    payouts: byManager(BusinessRolePermissionsEnum.LAUNCHER_FINANCIAL_ACCOUNTS, {
      ...kept,
      model: Payout,
      list: 'payouts',
      order: ['-paidAt'],
      page: 25,
    }),
    'payout-parts': byManager(BusinessRolePermissionsEnum.LAUNCHER_FINANCIAL_ACCOUNTS, {
      ...kept,
      model: 'PayoutPart',
      list: 'parts',
      order: ['earnedAt'],
      links: ['share'],
      page: 100,
    }),
  },
};
