import { atCardRate } from '@/features/draft/cardRate';
import { lineTotal, offLine } from '@/features/draft/lineTotal';
import { linesOfEdited } from '@/features/draft/orderLines';
import { countAppointments } from '@/features/draft/orderServices';
import { cleanFormatedNumbers, formatAmount, roundToTwoDecimals, validateNumber } from '@/foundation/format/money';
import { sumOf, toAmount } from '@/models/amounts';
import type { Item } from '@/models/catalog/Item';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import type { Service } from '@/models/orders/Service';
import type { ServiceItem } from '@/models/orders/ServiceItem';
import { Currency } from '@/models/places/Currency';
import type { Discount } from '@/models/prices/Discount';
import type { Details } from './modifiers';

/** A line while it is being edited: what was typed and chosen so far. The order keeps its own until that is confirmed. */
export interface LineDraft {
  /** One of these two, and the part of it that has the price. */
  product: OrderProduct | null;
  service: Service | null;
  part: OrderProduct | ServiceItem;
  item: Item;
  currency: Currency | null;
  quantity: string;
  price: string;
  /** What the price field held when the editor opened. */
  openedPrice: string;
  details: Details;
  note: string | null;
  warehouseId: number | null;
}

const isEuro = (currency: Currency | null) => currency?.toLowerCase() === Currency.EUR;

/** Null for an appointment in which nothing is done yet. */
export function openDraft(product: OrderProduct | null, service: Service | null): LineDraft | null {
  const part = product ?? service?.getLongestServiceItem();
  if (!part) return null;
  const item = part.toDisplayItem();
  const currency = (service?.currency || part.currency || item.currency) ?? null;
  const unit = part.customPricing === true ? part.customPrice : null;
  const price = formatAmount(currency, unit ?? part.price ?? item.price);
  // Each appointment is one of its kind; a higher number makes more of them.
  const quantity = String(product?.quantity ?? 1);
  return {
    product,
    service,
    part,
    item,
    currency,
    quantity: isEuro(currency) ? quantity.replace('.', ',') : quantity,
    price,
    openedPrice: price,
    details: part.modifiersDetails ?? [],
    note: part.notes,
    warehouseId: part.warehouseId,
  };
}

/** Names the line within the order. */
export const referenceOf = ({ product, service }: LineDraft) => product?.orderReference ?? service?.reference ?? '';

/** "1,200" is a lot in dollars and a little in euros; "0,25" is a quarter everywhere. Not a number when the text is none. */
export function readQuantity({ quantity, currency }: LineDraft) {
  const text = quantity.trim();
  const isGrouped = (isEuro(currency) ? /^[1-9]\d{0,2}(\.\d{3})+(,\d*)?$/ : /^[1-9]\d{0,2}(,\d{3})+(\.\d*)?$/).test(
    text,
  );
  return Number((isGrouped ? text.replaceAll(isEuro(currency) ? '.' : ',', '') : text).replace(',', '.'));
}

/** None is a quantity, an emptied field is not. */
export const hasValidQuantity = (draft: LineDraft) => !!draft.quantity.trim() && readQuantity(draft) >= 0;

export const hasValidPrice = ({ price, currency }: LineDraft) =>
  !price.trim() || (!price.includes('-') && !validateNumber(price, currency).value);

interface UnitPrice {
  price: number;
  customPricing: boolean | null;
  /** As typed; a card may pay more. */
  customPrice: number | null;
}

/** Only a price that was typed here is new: any other already is what the customer pays. */
function readUnitPrice({ price, openedPrice, part, item, currency }: LineDraft, cardRate: number): UnitPrice {
  const { customPricing, customPrice } = part;
  if (price === openedPrice) return { price: toAmount(part.price ?? item.price), customPricing, customPrice };
  // A menu, or whoever does the work, may ask another price than the catalog.
  const usual = toAmount(customPricing === true ? item.price : (part.price ?? item.price));
  const typed = price.trim() ? cleanFormatedNumbers(price, currency) : usual;
  if (typed === usual) return { price: typed, customPricing: false, customPrice: null };
  return { price: atCardRate(typed, cardRate), customPricing: true, customPrice: typed };
}

const changesOf = (draft: LineDraft, cardRate: number) => ({
  ...readUnitPrice(draft, cardRate),
  modifiersDetails: draft.details.filter(({ quantity }) => Number(quantity ?? 1) > 0),
  notes: draft.note?.trim() || null,
  warehouseId: draft.warehouseId,
});

/** The line as it was edited, in a new object: the order's own is replaced, never changed. */
export function applyDraft(
  draft: LineDraft,
  cardRate: number,
): { product: OrderProduct | null; service: Service | null } {
  const { product, service, part } = draft;
  const changes = changesOf(draft, cardRate);
  if (product) return { product: product.copyWith({ ...changes, quantity: readQuantity(draft) }), service: null };
  const serviceItems = (service?.serviceItems ?? []).map(other => (other === part ? other.copyWith(changes) : other));
  return { product: null, service: service?.copyWith({ serviceItems }) ?? null };
}

/** What the cart will show for it, in one line or in several. */
export function totalOfDraft(draft: LineDraft, cardRate: number, discounts: readonly Discount[] = []): number {
  const { product } = applyDraft(draft, cardRate);
  if (product) {
    const lines = linesOfEdited(product);
    return roundToTwoDecimals(sumOf(lines, lineTotal) - offLine(lines, discounts));
  }
  const { part } = draft;
  return lineTotal(part.copyWith(changesOf(draft, cardRate))) * countAppointments(readQuantity(draft));
}
