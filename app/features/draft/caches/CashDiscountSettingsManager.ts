import { ConnectionManager } from '@/api/ConnectionManager';
import { PaymentsApi } from '@/api/payments';
import type { CashDiscountSetting } from '@/models/prices/CashDiscountSetting';
import { AnswerCache } from './AnswerCache';

type Id = number | null | undefined;

const cacheKey = (userId: Id, businessId: Id) => (businessId ? `b_${businessId}` : `u_${userId || 'n'}`);

/** How much more than cash a card pays, for each account. */
export class CashDiscountSettingsManager {
  private static instance: CashDiscountSettingsManager | null = null;
  static getInstance() {
    return (CashDiscountSettingsManager.instance ??= new CashDiscountSettingsManager());
  }

  readonly #cache = new AnswerCache<CashDiscountSetting>();

  /** Fails with `CASH_DISCOUNT_NOT_FOUND` where there is none. */
  async getCashDiscountSetting(userId: Id, businessId: Id): Promise<CashDiscountSetting> {
    const key = cacheKey(userId, businessId);
    const ask = () => ConnectionManager.getInstance(PaymentsApi).retrieveCashDiscountSetting(userId, businessId);
    const held = this.#cache.peek(key);
    if (held) this.#cache.renew(key, ask);
    return (held ?? (await this.#cache.fetch(key, ask))).copyWith();
  }

  /** A copy of the setting last read, for prices that must be right in the first picture. */
  peekCashDiscountSetting(userId: Id, businessId: Id): CashDiscountSetting | null {
    return this.#cache.peek(cacheKey(userId, businessId))?.copyWith() ?? null;
  }

  /** After new rates were saved. */
  invalidateCache(userId: Id, businessId: Id) {
    const key = cacheKey(userId, businessId);
    this.#cache.forget(other => other === key);
  }
}
