import { Model } from '../Model';

/** What one customer has bought. */
export class CustomerSummary extends Model {
  static override dates = ['firstOrderDate', 'lastOrderDate'];
  totalOrders: number | null = null;
  totalSpent: number | null = null;
  recentOrders: number | null = null;
  averageOrderValue: number | null = null;
  firstOrderDate: Date | null = null;
  lastOrderDate: Date | null = null;
  isReturning: boolean | null = null;
  loyaltyPointsUsed: number | null = null;
  reviewsCount: number | null = null;
  referralsUsed: number | null = null;
  /** What she has bought on credit and finds on no invoice yet. */
  uninvoiced: number | null = null;
  /** What is left of her invoices. */
  unpaid: number | null = null;
}
