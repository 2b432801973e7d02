import { toAmount } from '@/models/amounts';
import { ItemType } from '@/models/catalog/Item';
import type { Json } from '@/models/Model';
import type { Order } from '@/models/orders/Order';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/** What a plan for handing over an order begins with. */
export interface FulfillmentQuestion {
  lines: { name: string; quantity: number }[];
  deliveryEnabled: boolean;
  orderType: Order['type'];
  address: { id: number | null; text: string; latitude: number | null; longitude: number | null } | null;
  customerId: number | null;
  businessId: number | null;
}

/** False when the person closes the question without an answer, null when it could not be asked. */
export type FulfillmentPlan = Json | false | null;
type Planner = (question: FulfillmentQuestion) => Promise<FulfillmentPlan>;
let planner: Planner | null = null;

/** For the feature that plans how goods reach their customers. Until it does, orders are saved without such a plan. */
export const provideFulfillmentPlanner = (plan: Planner) => {
  planner = plan;
};

/** Asked before an order is saved, where the account wants that. Null: there is nothing to plan. */
export async function requestFulfillmentSetup(order: Order): Promise<FulfillmentPlan> {
  const application = ApplicationManager.getInstance();
  if (!planner || !application.isFulfillmentEnabled() || !application.isShowFulfillmentOnOrderSave()) return null;
  // Asked again, it would begin anew what has been prepared since.
  if (order.id && order.fulfillmentSetup) return null;
  const lines = (order.products ?? [])
    .filter(({ type }) => type === ItemType.PRODUCT)
    .map(({ name, quantity }) => ({ name: name ?? '', quantity: toAmount(quantity) }));
  if (!lines.length) return null;
  const { type: orderType, address, requestCustomerId, requestCustomer } = order;
  return planner({
    lines,
    deliveryEnabled: application.isDeliveryTrackingEnabled(),
    orderType,
    address: address && {
      id: address.id,
      text: address.getSanitizedText(),
      latitude: address.latitude,
      longitude: address.longitude,
    },
    // Somebody without a name has no addresses to choose from.
    customerId: requestCustomer?.default ? null : (requestCustomerId ?? requestCustomer?.id ?? null),
    businessId: application.getOwner()?.businessId ?? null,
  });
}
