import { newUuid } from '@/foundation/uuid';
import { type Item, ItemType } from '@/models/catalog/Item';
import { raffleCartError } from '@/models/catalog/raffleRules';
import type { Customer } from '@/models/customers/Customer';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import { isUnchanged, keepUnchanged } from './keepUnchanged';
import { rememberLastLine, rememberLine } from './lastAddedItem';
import { isRenewal } from './membership';
import type { OrderInProgress } from './OrderInProgress';
import { dropDiscountsOfLostLines, passDiscountsOn } from './orderDiscounts';
import { partBooked, setServicesUnassigned } from './orderServices';

/** Whether each service in the cart becomes an appointment, to be given to a professional. */
export type CartMode = 'assigned' | 'unassigned';

const namesOf = ({ services, products }: OrderInProgress) =>
  new Set([...services.map(service => service.reference), ...products.map(product => product.orderReference)]);

/** Applies a whole cart. A text says why it cannot be sold; then nothing has changed. */
export function setProducts(
  draft: OrderInProgress,
  mode: CartMode,
  customer: Customer | null,
  lines: readonly OrderProduct[],
): string | null {
  const refusal = raffleCartError(lines);
  if (refusal) return refusal;
  const before = namesOf(draft);
  const isService = ({ type }: OrderProduct) => type === ItemType.SERVICE;
  const { booked, goods } =
    mode === 'assigned'
      ? { booked: lines.filter(isService), goods: lines.filter(line => !isService(line)) }
      : partBooked(draft, lines);
  setProductsUnassigned(draft, goods);
  setServicesUnassigned(draft, customer, booked);

  const added =
    draft.services.findLast(({ reference }) => !before.has(reference)) ??
    draft.products.findLast(({ orderReference }) => !before.has(orderReference));
  const after = namesOf(draft);
  if (added) rememberLine(draft, added);
  else if ([...before].some(name => !after.has(name))) rememberLastLine(draft);
  dropDiscountsOfLostLines(draft);
  return null;
}

/** The order's products become these lines; the charge of its membership stays, as it does not belong to the cart. */
export function setProductsUnassigned(draft: OrderInProgress, lines: readonly OrderProduct[]) {
  const held = new Map(draft.products.map(product => [product.orderReference, product]));
  const products = lines
    .filter(line => !isRenewal(line))
    .map(line => {
      // Given to the caller's line too: the cart and the order speak of it by this name.
      line.orderReference ??= newUuid();
      const before = held.get(line.orderReference);
      if (before === line) return before;
      // The order may have been saved since the cart was made, and the server has numbered its lines.
      const next = line.id === null && before?.id ? line.copyWith({ id: before.id }) : line;
      if (before && isUnchanged(before, next)) return before;
      return next === line ? line.copyWith() : next;
    });
  draft.products = [...products, ...draft.products.filter(isRenewal)];
}

/** An edited line as the order will hold it: units with choices of their own are a line each. */
export function linesOfEdited(edited: OrderProduct): [OrderProduct, ...OrderProduct[]] {
  const extraUnits = edited.needsIndividualAssignment() ? Number(edited.quantity ?? 1) - 1 : 0;
  const line = edited.copyWith(extraUnits > 0 ? { quantity: 1 } : {});
  const others = Array.from({ length: Math.max(0, Math.ceil(extraUnits)) }, () =>
    line.copyWith({ id: null, orderReference: newUuid() }),
  );
  return [line, ...others];
}

/** One that did not come from the catalog. */
export function addProduct(draft: OrderInProgress, line: OrderProduct) {
  draft.products = [...draft.products, line];
  rememberLine(draft, line);
}

/** Takes over a line from its editor. */
export function updateProduct(draft: OrderInProgress, edited: OrderProduct) {
  const held = getProductByReference(draft, edited.orderReference);
  if (!held) return;
  const [line, ...others] = linesOfEdited(edited);
  draft.products = [...draft.products.map(other => (other === held ? line : other)), ...others];
  passDiscountsOn(
    draft,
    line.orderReference,
    others.map(other => other.orderReference),
  );
  rememberLine(draft, line);
}

export function deleteProduct(draft: OrderInProgress, orderReference: string | null) {
  const line = getProductByReference(draft, orderReference);
  if (!line) return;
  draft.products = draft.products.filter(other => other !== line);
  dropDiscountsOfLostLines(draft);
  rememberLastLine(draft);
}

export const getProductByReference = ({ products }: OrderInProgress, orderReference: string | null) =>
  products.find(product => product.orderReference === orderReference) ?? null;

/** Gives the lines the items of a newly loaded catalog. */
export function refreshItemsInEntities(draft: OrderInProgress, items: readonly Item[]) {
  const byId = new Map(items.map(item => [Number(item.id), item]));
  const refreshed = <Line extends Pick<OrderProduct, 'itemId' | 'item'> & { copyWith(changes: object): Line }>(
    line: Line,
  ) => {
    const item = line.itemId === null ? undefined : byId.get(Number(line.itemId));
    return item && item !== line.item ? line.copyWith({ item }) : line;
  };
  draft.products = draft.products.map(refreshed);
  draft.services = draft.services.map(service =>
    keepUnchanged(service, service.copyWith({ serviceItems: service.serviceItems?.map(refreshed) ?? null })),
  );
}
