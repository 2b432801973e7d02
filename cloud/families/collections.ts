/*
 * Ties the addresses for debts on credit to the functions that answer them. The rules and the
 * resource pass inLauncher first; behind it the rules use byStaff, the resource byManager.
 */
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import type { Family } from '../rest/family';
import { byManager, byStaff, inLauncher } from '../rest/who';
import { creditSales } from './collections/credit';
import { insightsOf } from './collections/insights';
import { invoiceNow, uninvoicedOrders } from './collections/uninvoiced';

/**
 * Shared by the rules and the resource, so a change here shifts the launcher condition for them
 * together.
 */
const entries = [BusinessRolePermissionsEnum.LAUNCHER_INVOICES];

/** What customers owe, and what was bought on credit and stands on no invoice yet. */
export const collections: Family = {
  rules: {
    'GET COLLECTIONS_BUSINESS_INSIGHTS': inLauncher(entries, byStaff(insightsOf)),
    'GET COLLECTIONS_BUSINESS_UNINVOICED': inLauncher(entries, byStaff(insightsOf)),
    'GET COLLECTIONS_BUSINESS_UNINVOICED_CUSTOMER': inLauncher(entries, byStaff(uninvoicedOrders)),
    'POST COLLECTIONS_BUSINESS_INVOICE_NOW': inLauncher(entries, byStaff(invoiceNow)),
  },
  resources: { 'credit-sales': inLauncher(entries, byManager(creditSales)) },
};
