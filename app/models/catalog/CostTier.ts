/*
 * Declares the rates and fixed amounts for collection, platform and cash, with no logic of its
 * own. `createdAt` is typed as text, since the class lists no `dates` to convert.
 */
import { Model } from '../Model';
import type { Currency } from '../places/Currency';

/** What the platform charges a user or business. */
export class CostTier extends Model {
  id: number | null = null;
  countryId: number | null = null;
  name: string | null = null;
  currency: Currency | null = null;
  collectionRate: number | null = null;
  collectionFixedAmount: number | null = null;
  platformRate: number | null = null;
  platformFixedAmount: number | null = null;
  cashRate: number | null = null;
  cashFixedAmount: number | null = null;
  godaddyOnboarding: boolean | null = null;
  default: boolean | null = null;
  createdAt: string | null = null;
}
