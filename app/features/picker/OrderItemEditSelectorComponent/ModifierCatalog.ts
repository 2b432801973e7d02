import { ConnectionManager } from '@/api/ConnectionManager';
import { ModifiersApi } from '@/api/modifiers';
import { AnswerCache, ownerKey } from '@/features/draft/caches/AnswerCache';
import { CatalogMenuSessionCache } from '@/features/draft/caches/CatalogMenuSessionCache';
import { loadCardRate } from '@/features/draft/cardRate';
import { isCutOff } from '@/features/draft/cutOff';
import { OrderManager } from '@/features/draft/OrderManager';
import { error } from '@/foundation/logs/errors';
import type { CatalogMenu } from '@/models/catalog/CatalogMenu';
import type { Item } from '@/models/catalog/Item';
import type { ItemModifierGroup } from '@/models/catalog/ItemModifierGroup';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { groupsOf, isRequired, withSalePrices } from './modifiers';

const app = () => ApplicationManager.getInstance();
const client = () => ConnectionManager.getInstance(ModifiersApi);
/** The groups of each account, as some sale has read them last. */
const read = new AnswerCache<readonly ItemModifierGroup[]>();

/** Every group of modifiers that the account offers, read once. Until then items bring their own. */
export class ModifierCatalog {
  cardRate = 0;
  private groups: readonly ItemModifierGroup[] = [];
  private isLoaded = false;
  private loading: Promise<void> | null = null;
  private resolved?: { key: unknown[]; groups: ItemModifierGroup[] };

  /** Never fails. What could not be read is asked for again the next time. */
  ensureLoaded(): Promise<void> {
    if (this.isLoaded) return Promise.resolve();
    this.loading ??= this.load().finally(() => {
      this.loading = null;
    });
    return this.loading;
  }

  private async load() {
    const owner = app().getOwner();
    const { user, business } = OrderManager.getInstance();
    const rate = loadCardRate(app().getUser()?.id, app().getBusiness()?.id).catch(failure => {
      error('OrderItemEditSelectorComponent/loadCashDiscountSettings', failure);
      return 0;
    });
    try {
      const isOwn = app().isApplicationModeProfessional();
      const key = isOwn ? ownerKey(owner?.userId, owner?.businessId) : `${user?.code} ${business?.code}`;
      const ask = () =>
        isOwn
          ? client().retrieveModifiersGroups(owner?.userId, owner?.businessId)
          : client().retrieveModifiersGroupsPublic(user?.code, business?.code, true);
      // A latte is not sold without its milk because the network is gone, nor does anybody wait for that to be certain.
      this.groups = (isCutOff() && read.peek(key)) || (await read.fetch(key, ask));
      this.isLoaded = true;
    } catch (failure) {
      error('OrderItemEditSelectorComponent/loadItemModifierGroups', failure);
    }
    this.cardRate = await rate;
  }

  private getMenu(): CatalogMenu | null {
    return CatalogMenuSessionCache.get(OrderManager.getInstance().getCatalogMenuId());
  }

  /** What can be chosen with an item, at the prices of this sale. The same list until something of it changes. */
  getItemModifierGroups(item: Item | null): ItemModifierGroup[] {
    const key = [item, this.groups, this.getMenu(), this.cardRate];
    if (!this.resolved || this.resolved.key.some((part, at) => part !== key[at])) {
      const groups = groupsOf(item, this.groups).filter(group => group.getModifiersCount() > 0);
      this.resolved = { key, groups: withSalePrices(groups, item, this.getMenu(), this.cardRate) };
    }
    return this.resolved.groups;
  }

  /** What the item offers is still on its way: from lists it comes with the names of its groups alone. */
  isAwaitedFor(item: Item): boolean {
    return this.loading !== null && !!item.itemModifierAssignations?.length;
  }

  /** Whether an item must not be sold without a look at its modifiers. While nobody can say, it gets one. */
  hasAutoPopupModifiers(item: Item): boolean {
    const groups = groupsOf(item, this.groups);
    if (groups.some(group => group.popUpAutomatically === true || isRequired(group))) return true;
    return !this.isLoaded && groups.length < (item.itemModifierAssignations?.length ?? 0);
  }
}
