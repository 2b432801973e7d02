/*
 * Holds the session's tip rates in the shared state, loads them for the current person and
 * business, and turns them into labelled values for display. generateTipValues reads just what the
 * state holds, so it also gives an answer before loadTipSetting has finished or after it has
 * failed.
 */
import { coalesceByKey } from '@/api/core/coalesce';
import { formatPercent } from '@/foundation/format/money';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { error } from '@/foundation/logs/errors';
import { hasReference } from '@/foundation/logs/ServerError';
import { ApplicationMode } from '@/models/accounts/ApplicationMode';
import type { TipSetting } from '@/models/prices/TipSetting';
import { getBusiness } from './business';
import { server } from './server';
import { sameSession, state } from './state';

const DEFAULT_RATES = [0.05, 0.1, 0.15, 0.2];

export const getTipSetting = () => state.tipSetting;
export const setTipSetting = (tipSetting: TipSetting) => {
  state.tipSetting = tipSetting;
};

export function loadTipSetting(): Promise<void> {
  // Customers give tips, and suggest none.
  if (state.mode === ApplicationMode.CUSTOMER) return Promise.resolve();
  const userId = state.user?.id;
  const businessId = getBusiness()?.id;
  // The key names person and business, so a load for one pair is not taken for that of another.
  return coalesceByKey(`ApplicationManager/tipSetting:${userId}:${businessId}`, async () => {
    const isCurrent = sameSession();
    let tipSetting: TipSetting | null = null;
    try {
      tipSetting = await (await server()).retrieveTipSetting(userId, businessId);
    } catch (failure) {
      // Whoever has never set them suggests the usual ones.
      const isUnset = hasReference(failure, ErrorReferences.GENERAL_RECORD_NOT_FOUND);
      if (!isUnset) error('ApplicationManager/loadTipSetting', failure);
    }
    // An answer is kept only while the same session and business are in force. After a failure
    // null is stored, which brings the default rates back.
    if (isCurrent() && getBusiness()?.id === businessId) state.tipSetting = tipSetting;
  });
}

/** The four tips that receipts and payment screens suggest. */
export function generateTipValues() {
  const { rate1, rate2, rate3, rate4 } = state.tipSetting ?? {};
  return [rate1, rate2, rate3, rate4].map((rate, at) => {
    // A rate of 0 is kept; only a missing one takes the default at its place.
    const value = rate ?? DEFAULT_RATES[at];
    // Cutting to 12 digits removes binary noise before rounding: 0.145 * 100 gives
    // 14.499999999999998, which would round to 14, but becomes 14.5 and so 15. The value itself
    // stays 0.145.
    return { label: formatPercent(Math.round(Number((value * 100).toPrecision(12)))), value };
  });
}
