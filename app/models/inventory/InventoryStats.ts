import { toAmount } from '../amounts';
import { Model } from '../Model';
import { Summary, zeros } from '../Summary';

/** An item that may have to be bought. */
export class InventoryStatsItem extends Model {
  id: number | null = null;
  name: string | null = null;
  sku: string | null = null;
  currentStock: number | null = null;
  minStock: number | null = null;

  /** Critical is a fifth of the minimum. */
  getState(): 'out' | 'critical' | 'low' {
    const stock = toAmount(this.currentStock);
    if (stock <= 0) return 'out';
    return this.minStock !== null && stock <= this.minStock * 0.2 ? 'critical' : 'low';
  }
}

/** Which items there is enough of. */
export class InventoryStats extends Summary {
  static override nested = { itemsAtOrBelowMin: () => InventoryStatsItem, topLowStockItems: () => InventoryStatsItem };
  /** Items whose stock is counted. */
  trackedItemsCount = 0;
  withMinStockCount = 0;
  itemsAtOrBelowMinCount = 0;
  outOfStockCount = 0;
  criticalCount = 0;
  lowStockCount = 0;
  healthyCount = 0;
  totalUnitsOnHand = 0;
  stockStatusMix = zeros('healthy', 'low', 'critical', 'out');
  itemsAtOrBelowMin: InventoryStatsItem[] = [];
  topLowStockItems: InventoryStatsItem[] = [];
}
