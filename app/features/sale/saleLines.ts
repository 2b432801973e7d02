import { buildOrderPayload } from '@/api/orderRecord';
import { OrderManager } from '@/features/draft/OrderManager';
import type OrderItemEditSelectorComponent from '@/features/picker/OrderItemEditSelectorComponent/OrderItemEditSelectorComponent';
import type { Item } from '@/models/catalog/Item';
import type { Order } from '@/models/orders/Order';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import { Service } from '@/models/orders/Service';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

type Editor = InstanceType<typeof OrderItemEditSelectorComponent>;

/** Applies the whole cart to the order in progress. A text says why it cannot be sold; then nothing has changed. */
export function applyCart(lines: readonly OrderProduct[]): string | null {
  const manager = OrderManager.getInstance();
  const customer = manager.getOrder()?.requestCustomer ?? null;
  const isAssigned = ApplicationManager.getInstance().getEntityOption()?.assignationRequired === true;
  if (!isAssigned) return manager.setProducts('unassigned', customer, lines);
  return manager.setProducts('assigned', customer, manager.defragmentServiceProducts(lines));
}

/** Whether the line editor opens as soon as the item is added. */
export function opensEditor(item: Item | null, editor: Editor | null): boolean {
  if (!editor) return false;
  if (ApplicationManager.getInstance().isOrderItemEditAutoPopup()) return true;
  const assignations = item?.itemModifierAssignations;
  if (!item || !assignations?.length) return false;
  const asks = assignations.some(({ itemModifierGroup }) => itemModifierGroup?.popUpAutomatically === true);
  return asks || editor.hasAutoPopupModifiers(item);
}

/** Opens the editor on a line as the order holds it; a service that became an appointment is edited as one. */
export function editAddedLine({ orderReference }: OrderProduct, editor: Editor | null) {
  const manager = OrderManager.getInstance();
  const product = manager.getProductByReference(orderReference);
  if (product) return editor?.present(product, null);
  // The cart counts equal appointments together; the one just added has a name of its own.
  const added = manager.getLastAddedItem();
  const service = manager.getServiceByReference(added instanceof Service ? added.reference : orderReference);
  if (service) editor?.present(null, service);
}

export const countLines = (order: Order | null) => (order ? order.getServiceCount() + order.getProductsCount() : 0);

/** Something is being sold that nobody has saved. */
export const hasSaleAtStake = (manager: OrderManager) =>
  manager.isOpen && !manager.isSaved && countLines(manager.getOrder()) > 0;

/** What follows from the rest and is written down once that is totalled, and the menu for what is added next. */
const FOLLOWS =
  /^(subtotal|tax|discount|collectionFee|platformFee|surcharge|total|cashTotal|cashDiscountTotal|skippedTotal|taxDetails|catalogMenuId)$/;

/** All that somebody has chosen in an order, to tell whether she has changed anything. */
export const writeChoices = (order: Order | null) =>
  order ? JSON.stringify(buildOrderPayload(order), (name, value) => (FOLLOWS.test(name) ? undefined : value)) : '';
