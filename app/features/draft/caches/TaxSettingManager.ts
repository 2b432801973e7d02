import { ConnectionManager } from '@/api/ConnectionManager';
import { TaxesApi } from '@/api/taxes';
import { error } from '@/foundation/logs/errors';
import type { TaxSetting } from '@/models/prices/TaxSetting';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { AnswerCache, ownerKey } from './AnswerCache';
import { ItemManager } from './ItemManager';

/** The taxes and fees of the acting account, at hand for whoever types a price or shows what a total consists of. */
export class TaxSettingManager {
  private static instance: TaxSettingManager | null = null;
  static getInstance() {
    return (TaxSettingManager.instance ??= new TaxSettingManager());
  }

  readonly #taxes = new AnswerCache<TaxSetting[]>();

  /** None until they have been read. */
  getTaxSettings(): TaxSetting[] {
    return this.peekTaxSettings() ?? [];
  }

  /** Null until they have been read: for whoever must not take that for an account without taxes. */
  peekTaxSettings() {
    return this.#taxes.peek(this.#key);
  }

  async ensureTaxSettingsLoaded() {
    if (!this.#taxes.peek(this.#key)) await this.loadTaxSettings();
  }

  /** After one of them was changed here: the next sale charges what is in force now, also on its items. */
  renew() {
    const owner = ApplicationManager.getInstance().getOwner();
    ItemManager.getInstance().invalidateItemsAndCategoriesCache(owner?.userId, owner?.businessId);
    this.#taxes.forget();
    this.loadTaxSettings().catch(failure => error('TaxSettingManager/renew', failure));
  }

  async loadTaxSettings() {
    const owner = ApplicationManager.getInstance().getOwner();
    if (!owner) return;
    const { userId, businessId } = owner;
    await this.#taxes.fetch(this.#key, () => ConnectionManager.getInstance(TaxesApi).retrieveTaxes(userId, businessId));
  }

  get #key() {
    const owner = ApplicationManager.getInstance().getOwner();
    return ownerKey(owner?.userId, owner?.businessId);
  }
}
