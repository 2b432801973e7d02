import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sumOf } from '@/models/amounts';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import type { Call, Tools } from '../../rest/call';
import type { Rules } from '../../rest/family';
import { inNameOf } from '../../rest/inNameOf';
import { EVER } from '../../rest/KeptDays';
import { type Answer, byStaff, inLauncher } from '../../rest/who';
import { movementsOf } from '../inventory/stats';
import { documentsOf } from './documents';
import { broughtByDay, byCategory, byItem, earnedBy, history } from './earnings';
import { periodOf, segmentOf } from './periods';

const sum = (rows: readonly { amount?: number }[]) => round(sumOf(rows, ({ amount }) => amount));

/** A period has a name, unless somebody has chosen its days. */
const chosenPeriod = (call: Call) => (call.query.get('dateFrom') ? periodOf(call) : segmentOf(call));

/** How the business does: what came in, how, for what and through whom. */
const readOperations: Answer = async call => {
  // Whoever is named in the path alone is looked at.
  for (const name of ['professionalUserId', 'revenueCenterId'])
    if (call.params[name]) call.query.set(name, call.params[name]);
  const period = chosenPeriod(call);
  const { earned, breakdown, professionalSummary: topProfessionals } = await earnedBy(call, period);
  const { summary, last6Months } = await history(call);
  const sold = await byItem(call, period);
  const { invoiceSummary, expenseSummary } = documentsOf(call, period);
  const expensesPaid = expenseSummary?.paid ?? 0;
  // What is for the whole team is the team's, too.
  const ofTeam = sum(topProfessionals);
  return {
    summary,
    last6Months,
    breakdown,
    orderItemSummaries: sold,
    topCategories: byCategory(call, sold),
    topProfessionals,
    kpi: {
      revenue: earned,
      revenueThisMonth: summary.currentMonth,
      revenueLastMonth: summary.lastMonth,
      tipsCommissions: ofTeam,
      openAr: invoiceSummary?.openBalance ?? 0,
      openAp: expenseSummary?.openBalance ?? 0,
      expensesPaid,
      // What the business keeps, for those who see what it spends.
      net: expenseSummary && round(earned - ofTeam - expensesPaid),
    },
    inventorySummary: await movementsOf(call, period),
    invoiceSummary,
    expenseSummary,
  };
};

/**
 * Works out the days that are over before somebody asks, so that her first look at a year is as quick as any other. Others
 * have their turn meanwhile.
 */
export async function prepareFigures(tools: Tools, isClosing: () => boolean) {
  for (const { id } of tools.records.list('businesses', 'system')) {
    if (isClosing()) return;
    try {
      const call = inNameOf(tools, `businesses/${id}`);
      for (const read of [earnedBy, byItem, movementsOf]) await read(call, EVER);
      await history(call);
      await broughtByDay(call, EVER, call.caller.user.id);
    } catch (failure) {
      console.error('cloud:', failure);
    }
  }
}

const rule = inLauncher([Permission.LAUNCHER_ANALYTICS], byStaff(readOperations));

/** The figures of a person, of the business, or of one part of it. */
export const operationsRules: Rules = {
  'GET USER_STATS_OPERATIONS': rule,
  'GET BUSINESS_STATS_OPERATIONS': rule,
  'GET BUSINESS_PROFESSIONAL_STATS_OPERATIONS': rule,
  'GET BUSINESS_REVENUE_CENTER_STATS': rule,
};
