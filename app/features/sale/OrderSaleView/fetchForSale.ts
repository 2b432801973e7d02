import { findWays } from '@/features/checkout/charge/offeredWays';
import { CatalogMenuSessionCache } from '@/features/draft/caches/CatalogMenuSessionCache';
import { learnMenus } from '@/features/draft/customerMenu';
import { fetchModifiers } from '@/features/picker/OrderItemEditSelectorComponent/OrderItemEditSelectorComponent';
import { loadOffer } from '@/features/picker/SearchItemSelectorComponent/SearchItemSelectorComponent';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { error } from '@/foundation/logs/errors';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { canSell } from '@/shell/session/canAdd';
import { prepareForCutOff } from './withoutNetwork';

const app = () => ApplicationManager.getInstance();

async function fetchCatalog() {
  const menus = await learnMenus();
  // Its hours may come after the network has gone.
  for (const { id, scheduled } of menus) if (id && scheduled) await CatalogMenuSessionCache.ensureLoaded(id);
  await loadOffer({
    userId: app().getUser()?.id,
    businessId: app().getBusiness()?.id,
    catalogMenuId: app().resolveOrderSaleCatalogMenuId(null),
    showSalesCategories: true,
  });
}

/** What a first sale asks for is on the device before somebody opens it: the network may be gone by then. It never fails. */
export async function fetchForSale() {
  if (!app().isApplicationModeProfessional() || !canSell()) return;
  await Promise.all([
    fetchCatalog().catch(failure => error('fetchForSale', failure)),
    fetchModifiers(),
    prepareForCutOff(),
    findWays(),
    PrinterManager.getInstance()
      .fetchSaleDocuments()
      .catch(failure => error('fetchForSale', failure)),
  ]);
}
