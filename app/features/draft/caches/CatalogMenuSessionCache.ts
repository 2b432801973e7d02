import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogMenusApi } from '@/api/catalogMenus';
import { error } from '@/foundation/logs/errors';
import { isNotFound } from '@/foundation/logs/ServerError';
import type { CatalogMenu } from '@/models/catalog/CatalogMenu';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/** The menus that this session has sold from, with their items. */
export class CatalogMenuSessionCache {
  private static readonly cache = new Map<number, CatalogMenu>();
  private static readonly gone = new Set<number>();

  /** It was deleted: what it sold costs what the catalog says. */
  static isGone(menuId: number) {
    return CatalogMenuSessionCache.gone.has(menuId);
  }

  static get(menuId: number | null): CatalogMenu | null {
    return (menuId !== null && CatalogMenuSessionCache.cache.get(menuId)) || null;
  }
  static set(menuId: number, menu: CatalogMenu) {
    CatalogMenuSessionCache.cache.set(menuId, menu);
  }
  /** Null forgets all of them. */
  static invalidate(menuId: number | null) {
    if (menuId === null) CatalogMenuSessionCache.cache.clear();
    else CatalogMenuSessionCache.cache.delete(menuId);
  }

  /** Something can be sold from it. */
  static hasUsableMenu(menu: CatalogMenu | null | undefined): boolean {
    return !!menu?.categories?.some(category => category.getItemsCount() > 0);
  }

  /** Never fails: the best menu that can be had, or null. */
  static async ensureLoaded(menuId: number): Promise<CatalogMenu | null> {
    const held = CatalogMenuSessionCache.get(menuId);
    return CatalogMenuSessionCache.hasUsableMenu(held) ? held : CatalogMenuSessionCache.renew(menuId);
  }

  /** The same as the server has it now, or as it was read before when there is no answer. */
  static async renew(menuId: number): Promise<CatalogMenu | null> {
    const held = CatalogMenuSessionCache.get(menuId);
    const owner = ApplicationManager.getInstance().getOwner();
    if (!owner) return held;
    const { userId, businessId } = owner;
    const client = ConnectionManager.getInstance(CatalogMenusApi);
    let menu: CatalogMenu;
    try {
      menu = await client.retrieveCatalogMenu(userId, businessId, menuId);
    } catch (failure) {
      error('CatalogMenuSessionCache.ensureLoaded', failure);
      if (!isNotFound(failure)) return held;
      CatalogMenuSessionCache.gone.add(menuId);
      CatalogMenuSessionCache.invalidate(menuId);
      return null;
    }
    if (!CatalogMenuSessionCache.hasUsableMenu(menu))
      try {
        for (const category of menu.categories ?? [])
          if (category.id && !category.getItemsCount())
            category.items = await client.retrieveCatalogMenuItems(userId, businessId, menuId, category.id);
      } catch (failure) {
        error('CatalogMenuSessionCache.ensureLoaded.items', failure);
      }
    // The same object spares everybody who shows it from drawing it again.
    if (held && JSON.stringify(held) === JSON.stringify(menu)) return held;
    CatalogMenuSessionCache.set(menuId, menu);
    return menu;
  }
}
