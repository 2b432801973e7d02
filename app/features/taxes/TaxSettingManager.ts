import { ConnectionManager } from '@/api/ConnectionManager';
import { TaxesApi } from '@/api/taxes';
import type { TaxSetting } from '@/models/prices/TaxSetting';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { AnswerCache, ownerKey } from '../sale/caches/AnswerCache';

/** The taxes and fees of the acting account, at hand for whoever types a price or shows what a total consists of. */
export class TaxSettingManager {
  private static instance: TaxSettingManager | null = null;
  static getInstance() {
    return (TaxSettingManager.instance ??= new TaxSettingManager());
  }

  readonly #taxes = new AnswerCache<TaxSetting[]>();

  /** None until they have been read. */
  getTaxSettings(): TaxSetting[] {
    return this.#taxes.peek(this.#key) ?? [];
  }

  async ensureTaxSettingsLoaded() {
    if (!this.#taxes.peek(this.#key)) await this.loadTaxSettings();
  }

  /** Reads them anew, as after one of them was edited. */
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
