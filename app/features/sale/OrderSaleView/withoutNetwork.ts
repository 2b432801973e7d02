import type { CashRequest } from '@/features/checkout/CashWithoutNetwork/CashWithoutNetwork';
import { renewAssignedDiscounts } from '@/features/draft/caches/AssignedDiscounts';
import { TaxSettingManager } from '@/features/draft/caches/TaxSettingManager';
import { OrderManager } from '@/features/draft/OrderManager';
import { readPriceBook } from '@/features/draft/priceBook';
import { nameOfNewOrder } from '@/features/draft/saveOrder';
import { type CloudMatter, findCloudMatter, totalHere, withAgreedPrices } from '@/features/draft/totalsHere';
import { cloudNow } from '@/foundation/cloudTime';
import { error } from '@/foundation/logs/errors';
import { textsOf } from '@/foundation/texts/Localization';
import { sale } from '@/foundation/texts/sales/sale';
import type { Order } from '@/models/orders/Order';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { findTeam } from '../walkIns';

const texts = textsOf(sale);

const reasons: Record<CloudMatter, () => string> = {
  saved: () => texts.sale_offline_saved,
  appointment: () => texts.sale_offline_appointment,
  benefit: () => texts.sale_offline_benefit,
};

/** Has at hand what the cloud usually adds, for a network that goes in the middle of a sale. It never fails. */
export async function prepareForCutOff() {
  const report = (failure: unknown) => error('OrderSaleView/prepareForCutOff', failure);
  await Promise.all([
    TaxSettingManager.getInstance().ensureTaxSettingsLoaded().catch(report),
    renewAssignedDiscounts().catch(report),
    // Whoever pays without a network may have had a service.
    ApplicationManager.getInstance().getEntityOption()?.assignationRequired && findTeam().catch(report),
  ]);
}

/** What a cashier is told of an order that nobody can price or pay while the network is gone. */
export function whyItWaits(order: Order): string {
  const matter = findCloudMatter(order);
  return matter ? reasons[matter]() : texts.sale_offline_unknown;
}

/** The order in progress as it is paid in cash. */
export function describeCashSale(): CashRequest {
  const manager = OrderManager.getInstance();
  const book = readPriceBook();
  const createdAt = cloudNow();
  // Whoever has served may have prices of her own.
  if (book) manager.setOrderTotals(totalHere(manager.getOrder()!, book, createdAt));
  const order = manager.getOrder()!;
  const { subtotalCash, discountCash, taxCash, cashTotal } = manager.orderTotals ?? {};
  const agreed = book ? withAgreedPrices(order, book) : order;
  return {
    order: agreed.copyWith({
      createdAt,
      subtotal: subtotalCash ?? order.subtotal,
      discount: discountCash ?? order.discount,
      tax: taxCash ?? order.tax,
      total: cashTotal ?? order.total,
    }),
    lostAct: nameOfNewOrder(manager),
  };
}
