import { toAmount } from '@/models/amounts';
import { taxesInForce } from '@/models/orders/saleTerms';
import type { SaleLine } from '@/models/orders/saleTotals';
import { missing } from '../../rest/call';
import { clockOf } from '../../rest/clocks';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { readMenu } from '../catalogMenus';
import { renewalOf } from '../subscriptions/renewals';
import type { OrderDraft } from './sale';
import { costsOfWay, lineOfWay } from './wayToCustomer';

type Fields = Record<string, any>;

/** What gives somebody money or time to her credit. */
export const CREDITS = ['renewal', 'gift-card'];

/** A line as a device sends it. */
interface Sent {
  line: Fields;
  /** The same line of the saved order: what was agreed then still holds. */
  earlier: Fields | undefined;
  /** When it joined the order, unless that is now. */
  addedAt?: string;
  /** Who does it. */
  professionalUserId?: number;
}

const isGiven = (value: unknown) => value !== null && value !== undefined && value !== '';

const findEarlier = (earlier: Fields[] | undefined, line: Fields, name = 'id') =>
  earlier?.find(one => (line.id && one.id === line.id) || (line[name] && one[name] === line[name]));

/** Reads what an order holds: each line as the catalog knows it, at the price that counts for whoever orders. */
export class SaleReader {
  /** As they are totalled. */
  readonly lines: SaleLine[] = [];
  readonly taxes: ReturnType<typeof taxesInForce>;
  private readonly byStaff: boolean;
  private readonly clock: ReturnType<typeof clockOf>;
  private readonly menu: ReturnType<typeof readMenu> | null;

  constructor(
    private readonly records: Records,
    private readonly owner: OwnerPath,
    private readonly draft: OrderDraft,
  ) {
    const { record, customerId } = draft;
    this.byStaff = customerId === null;
    this.clock = clockOf(records, owner);
    this.taxes = taxesInForce(records.list('taxes', owner), this.byStaff ? record : { type: record.type });
    // Customers do not choose whose prices they pay.
    this.menu = this.byStaff ? readMenu(records, owner, record.catalogMenuId) : null;
  }

  readProduct = (line: Fields, at: number): Fields => {
    const earlier = findEarlier(this.draft.saved?.order.products, line, 'orderReference');
    const addedAt = this.addedAt(earlier);
    const { totalled, row } = this.readLine({ line, earlier, addedAt }, line.orderReference ?? `product ${at}`);
    this.lines.push(totalled);
    return row;
  };

  /** An appointment, with what is done there and what somebody takes for coming. */
  readService = (service: Fields, at: number): Fields => {
    const { record, saved } = this.draft;
    const { professionalUserId } = service;
    const earlier = findEarlier(saved?.services, service, 'reference');
    // What a customer asks for has yet to be agreed, and is nothing that was called off.
    const status = earlier?.status ?? (this.byStaff ? service.status : null) ?? null;
    const isSameProfessional = (earlier?.professionalUserId ?? null) === (professionalUserId ?? null);
    const before = saved && earlier ? { order: saved.order, service: earlier } : null;
    const serviceOnsites = costsOfWay(this.records, this.owner, { order: record, service }, before);
    const way = lineOfWay(this.records, this.owner, serviceOnsites);
    const serviceItems = (service.serviceItems ?? []).map((item: Fields, place: number) => {
      const known = findEarlier(earlier?.serviceItems, item) ?? earlier?.serviceItems[place];
      const line = { ...item, quantity: 1 };
      const addedAt = this.addedAt(known);
      const sent = { line, earlier: isSameProfessional ? known : undefined, addedAt, professionalUserId };
      const { totalled, row } = this.readLine(sent, service.reference ?? `service ${at}`);
      for (const { price, ...added } of place ? [] : way) {
        totalled.modifiers.push({ price: toAmount(price), quantity: 1 });
        row.modifiersDetails.push({ ...added, basePrice: price });
      }
      if (status !== 'canceled') this.lines.push(totalled);
      const { quantity, ...kept } = row;
      return kept;
    });
    return { ...service, status, ...(serviceOnsites && { serviceOnsites }), serviceItems };
  };

  /** Orders of earlier releases do not know it of their goods: those were added with the order. */
  private addedAt = (earlier: Fields | undefined): string | undefined =>
    earlier && (earlier.createdAt ?? this.draft.saved?.order.createdAt);

  /** As it is totalled, and as the order keeps it. */
  private readLine(sent: Sent, key: string): { totalled: SaleLine; row: Fields } {
    const { line, earlier } = sent;
    const item = this.records.getOwn(this.owner, 'items', line.itemId);
    const isOffered = item && item.status !== 'inactive' && item.allowedOnline !== false;
    if (!isOffered && !this.byStaff) throw missing();
    const renewal = this.renewalOf(sent, item);
    const quantity = renewal ? 1 : this.portionsOf(line);
    const modifiersDetails = this.readModifiers(sent, item);
    const basePrice = renewal?.price ?? this.priceOf(sent, item);
    const isSame = earlier?.quantity === quantity && earlier?.customPrice === basePrice;
    const agreed = isSame ? earlier?.agreed : undefined;
    const taxes = this.taxesOf(line, item, renewal?.taxIds);
    const totalled: SaleLine = {
      key,
      itemId: item?.id ?? null,
      itemCategoryId: item?.itemCategoryId ?? line.itemCategoryId ?? null,
      price: basePrice,
      quantity,
      modifiers: modifiersDetails.map(modifier => ({ price: modifier.basePrice, quantity: modifier.quantity })),
      taxes: taxes ?? [],
      taxable: !!taxes,
      ...(renewal && { taxIncluded: true }),
      ...(CREDITS.includes(item?.type ?? line.type) && { isCredit: true }),
      ...(agreed && { agreed }),
      snapEligible: (item ?? line).snapEligible === true,
      ...(sent.addedAt && { addedAt: this.clock.shown(sent.addedAt) }),
    };
    // Devices fetch the pictures that they find here, so nobody sends any.
    const { resourceId = null, resourceUrl = null } = item ?? earlier ?? {};
    const row = {
      ...line,
      ...this.warehouseOf(line),
      ...(item && this.describe(sent, item)),
      ...{ resourceId, resourceUrl, quantity, modifiersDetails, basePrice, agreed },
      madeElsewhere: earlier?.madeElsewhere,
      createdAt: sent.addedAt ?? new Date().toISOString(),
      cardValue: this.cardValueOf(sent, item, basePrice),
      ...(renewal && { subscriptionSubscriberId: renewal.subscriptionSubscriberId }),
    };
    return { totalled, row };
  }

  /** A gift card may be worth more than it costs; one whose price is typed is worth that. What was agreed stays. */
  private cardValueOf({ line, earlier }: Sent, item: Row | null, price: number): number | undefined {
    if (earlier && earlier.itemId === line.itemId && earlier.basePrice === price) return earlier.cardValue;
    return item?.type === 'gift-card' && toAmount(item.price) === price ? toAmount(item.amount) : undefined;
  }

  /** A period of a membership is nothing in the catalog, and was never another line before. */
  private renewalOf({ line, earlier }: Sent, item: Row | null) {
    if (item || line.type !== 'renewal') return null;
    return renewalOf(this.records, this.owner, this.draft.record, earlier?.type === 'renewal' ? earlier : undefined);
  }

  /** What the order keeps of the catalog. */
  private describe(sent: Sent, item: Row): Fields {
    const { line, earlier } = sent;
    // The team knows how long it will take; customers get the usual time.
    const planned = (this.byStaff ? line.duration : null) ?? earlier?.duration;
    return {
      type: item.type,
      name: (this.byStaff && line.name) || item.name,
      itemCategoryId: item.itemCategoryId,
      currency: item.currency,
      requiresPreparation: item.requiresPreparation ?? null,
      snapEligible: item.snapEligible === true,
      ...(!this.maySetPrice(sent, item) && { customPricing: false, customPrice: null }),
      duration: planned ?? this.ownTerms(sent, item)?.duration ?? item.duration ?? null,
    };
  }

  /** Of one that is gone, a till may remember for long. */
  private warehouseOf({ warehouseId }: Fields) {
    if (!warehouseId) return {};
    const warehouse = this.byStaff ? this.records.getOwn(this.owner, 'warehouses', warehouseId) : null;
    return { warehouseId: warehouse?.id ?? null };
  }

  /** Null for what is not taxed. What has left the catalog is taxed as it was. */
  private taxesOf(line: Fields, item: Row | null, renewalTaxIds?: number[]) {
    const known = item ?? this.records.getOwn(this.owner, 'former-items', line.itemId);
    if (known?.allowedTaxes === false) return null;
    const ids = known ? (known.itemTaxIds ?? []) : renewalTaxIds;
    const taxes = ids ? this.taxes.ofItem(ids) : this.taxes.ofTyped(line);
    return taxes.filter(tax => tax.rate || tax.fixed);
  }

  // Prices ---------------------------------------------------------------------------------------------------------------

  /** What a professional takes for an item, where it lets her decide. */
  private ownTerms({ professionalUserId: userId }: Sent, item: Row | null): Row | undefined {
    if (!userId || item?.allowedCustomization !== true) return undefined;
    return this.records.list('item-assignations', this.owner, { itemId: item.id, userId })[0];
  }

  /** Staff sets the price where the catalog leaves it open, and of what is not in the catalog. */
  private maySetPrice({ earlier }: Sent, item: Row | null) {
    return this.byStaff && (!item || item.customPricing === true || earlier?.customPricing === true);
  }

  private priceOf(sent: Sent, item: Row | null): number {
    const { line, earlier } = sent;
    const isTyped = line.customPricing === true && isGiven(line.customPrice);
    if (isTyped && this.maySetPrice(sent, item)) return Math.max(0, toAmount(line.customPrice));
    if (earlier && earlier.itemId === line.itemId && !earlier.customPricing) return toAmount(earlier.basePrice);
    const onMenu = item && this.menu?.findMenuItemByItemId(item.id)?.getEffectivePrice();
    return toAmount(this.ownTerms(sent, item)?.price ?? onMenu ?? item?.price ?? line.price);
  }

  /** Only staff has scales. */
  private portionsOf({ quantity }: Fields) {
    const asked = Math.max(0, toAmount(quantity ?? 1));
    return this.byStaff ? asked : Math.ceil(asked);
  }

  private readModifiers(sent: Sent, item: Row | null): Fields[] {
    const { line, earlier } = sent;
    const isOpen = this.maySetPrice(sent, item);
    const chosen: Fields[] = (line.modifiersDetails ?? []).filter(({ isWay }: Fields) => !isWay);
    return chosen.map(modifier => {
      const { itemModifierId } = modifier;
      const known = (earlier?.modifiersDetails ?? []).find(
        (one: Fields) => one.itemModifierId && one.itemModifierId === itemModifierId,
      );
      const isTyped = isOpen && modifier.customPricing === true && isGiven(modifier.customPrice);
      const onMenu = this.menu?.findMenuItemByItemId(line.itemId)?.getModifierPriceOverride(itemModifierId);
      const offered = this.records.getOwn(this.owner, 'modifiers', itemModifierId);
      if (!offered && !this.byStaff) throw missing();
      const listed = known?.basePrice ?? onMenu ?? offered?.price ?? modifier.price;
      const basePrice = Math.max(0, toAmount(isTyped ? modifier.customPrice : listed));
      // The kitchen makes what it reads: customers get what they pay for.
      const name = this.byStaff ? modifier.name : offered?.name;
      return { ...modifier, name, basePrice, quantity: this.portionsOf(modifier) };
    });
  }
}
