import type { Json, OneOf } from '../Model';
import { Summary, zeros } from '../Summary';

export const CustomerSegmentType = {
  NEW: 'new',
  RETURNING: 'returning',
  AT_RISK: 'at_risk',
  VIP: 'vip',
} as const;
export type CustomerSegmentType = OneOf<typeof CustomerSegmentType>;

/** Who buys from a professional or a business, and how often. */
export class CustomerInsights extends Summary {
  kpi = {
    ...zeros('totalCustomers', 'newCustomersThisMonth', 'newCustomersLastMonth', 'returningRate'),
    ...zeros('averageOrderValue', 'totalRevenue', 'revenueThisMonth', 'revenueLastMonth'),
  };
  segments: Json[] = [];
  growth: Json[] = [];
  topCustomers: Json[] = [];
  /** Those who have not come back for long. */
  atRiskCustomers: Json[] = [];
}
