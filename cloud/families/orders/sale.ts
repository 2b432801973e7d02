import { toAmount } from '@/models/amounts';
import { readDiscount, taxesInForce } from '@/models/orders/saleTerms';
import type { AgreedCost, Sale, SaleLine } from '@/models/orders/saleTotals';
import { missing } from '../../rest/call';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { readMenu } from '../catalogMenus';
import { renewalOf } from '../subscriptions/renewals';
import { applyMembership } from '../subscriptions/uses';
import { discountsOf } from './discounts';
import { costsOfWay, lineOfWay } from './wayToCustomer';

type Fields = Record<string, any>;

/** An order as a device sends it, beside what is already known of it. */
export interface OrderDraft {
  record: Fields;
  /** The saved order that is being edited: what was agreed then still holds. */
  saved: { order: Row; services: Row[] } | null;
  /** The user who orders for herself, at the prices of the house. Staff may set prices and discounts. */
  customerId: number | null;
}

/** The lines of an order in the sequence in which they are totalled: products, then what appointments hold. */
interface ReadSale {
  sale: Sale;
  products: Fields[];
  services: Fields[];
  relatedDiscounts: Fields[];
  /** What the buyer's membership gives. */
  membershipUses: Fields[];
}

const taxesOf = (records: Records, owner: OwnerPath, order: Fields) =>
  taxesInForce(records.list('taxes', owner), order);

/** Taxes that something names, as far as they are in force. */
export const taxesNamed = (records: Records, owner: OwnerPath, ids: number[] = []) =>
  taxesOf(records, owner, {}).ofItem(ids);

/** The discount for paying in cash, when the account gives one. */
export function cashProgramme(
  records: Records,
  owner: OwnerPath,
): { setting: Row; catalogHasCardPrices: boolean } | null {
  const [options] = records.list('entity-options', owner);
  const [setting] = records.list('cash-discount-settings', owner);
  if (options?.cashDiscount !== true || !(toAmount(setting?.rate) > 0)) return null;
  return { setting: { ...setting, enabled: true }, catalogHasCardPrices: options.creditCardPriceIncluded === true };
}

/** What gives somebody money or time to her credit. */
export const CREDITS = ['renewal', 'gift-card'];

const given = (value: unknown) => value !== null && value !== undefined && value !== '';

export function readSale(records: Records, owner: OwnerPath, draft: OrderDraft): ReadSale {
  const { record, saved, customerId } = draft;
  const byStaff = customerId === null;
  const taxes = taxesOf(records, owner, byStaff ? record : { type: record.type });
  const options = records.list('entity-options', owner)[0] ?? {};
  const programme = cashProgramme(records, owner);
  // Customers do not choose whose prices they pay.
  const menu = byStaff ? readMenu(records, owner, record.catalogMenuId) : null;

  /** What a professional takes for an item, where it lets her decide. */
  const ownTerms = (item: Row | null, userId?: number): Row | undefined =>
    userId && item?.allowedCustomization === true
      ? records.list('item-assignations', owner, { itemId: item.id, userId })[0]
      : undefined;

  /** Staff sets the price where the catalog leaves it open, and of what is not in the catalog. */
  const maySetPrice = (earlier: Fields | undefined, item: Row | null) =>
    byStaff && (!item || item.customPricing === true || earlier?.customPricing === true);

  const agreedPrice = (line: Fields, earlier: Fields | undefined, item: Row | null, professionalUserId?: number) => {
    const typed = line.customPricing === true && given(line.customPrice) ? toAmount(line.customPrice) : null;
    if (typed !== null && maySetPrice(earlier, item)) return Math.max(0, typed);
    if (earlier && earlier.itemId === line.itemId && !earlier.customPricing) return toAmount(earlier.basePrice);
    const own = ownTerms(item, professionalUserId);
    const onMenu = item && menu?.findMenuItemByItemId(item.id)?.getEffectivePrice();
    return toAmount(own?.price ?? onMenu ?? item?.price ?? line.price);
  };

  /** Only staff has scales. */
  const portionsOf = ({ quantity }: Fields) => {
    const asked = Math.max(0, toAmount(quantity ?? 1));
    return byStaff ? asked : Math.ceil(asked);
  };

  const chosenOn = ({ modifiersDetails }: Fields): Fields[] =>
    (modifiersDetails ?? []).filter(({ isWay }: Fields) => !isWay);

  const readModifiers = (line: Fields, earlier: Fields | undefined, isOpen: boolean): Fields[] =>
    chosenOn(line).map(modifier => {
      const known = (earlier?.modifiersDetails ?? []).find(
        (one: Fields) => one.itemModifierId && one.itemModifierId === modifier.itemModifierId,
      );
      const typed = isOpen && modifier.customPricing === true && given(modifier.customPrice);
      const onMenu = menu?.findMenuItemByItemId(line.itemId)?.getModifierPriceOverride(modifier.itemModifierId);
      const offered = records.getOwn(owner, 'modifiers', modifier.itemModifierId);
      if (!offered && !byStaff) throw missing();
      const listed = known?.basePrice ?? onMenu ?? offered?.price ?? modifier.price;
      const basePrice = Math.max(0, toAmount(typed ? modifier.customPrice : listed));
      // The kitchen makes what it reads: customers get what they pay for.
      const name = byStaff ? modifier.name : offered?.name;
      return { ...modifier, name, basePrice, quantity: portionsOf(modifier) };
    });

  const readLine = (line: Fields, earlier: Fields | undefined, key: string, professionalUserId?: number) => {
    const item = records.getOwn(owner, 'items', line.itemId);
    const isOffered = item && item.status !== 'inactive' && item.allowedOnline !== false;
    if (!isOffered && !byStaff) throw missing();
    const quantity = portionsOf(line);
    const isOpen = maySetPrice(earlier, item);
    const modifiersDetails = readModifiers(line, earlier, isOpen);
    const taxed = item ?? records.getOwn(owner, 'former-items', line.itemId);
    const isTaxed = taxed?.allowedTaxes !== false;
    // A period of a membership is nothing in the catalog, and was never another line before.
    const isRenewal = line.type === 'renewal' && !item;
    const renewed = earlier?.type === 'renewal' ? earlier : undefined;
    const renewal = isRenewal ? renewalOf(records, owner, record, renewed) : null;
    const typedTaxes = renewal ? taxes.ofItem(renewal.taxIds) : taxes.ofTyped(line);
    const lineTaxes = taxed ? taxes.ofItem(taxed.itemTaxIds ?? []) : typedTaxes;
    const basePrice = renewal?.price ?? agreedPrice(line, earlier, item, professionalUserId);
    const isSame = earlier?.quantity === quantity && earlier?.customPrice === basePrice;
    const agreed: AgreedCost | undefined = isSame ? earlier?.agreed : undefined;
    const totalled: SaleLine = {
      key,
      itemId: item?.id ?? null,
      itemCategoryId: item?.itemCategoryId ?? line.itemCategoryId ?? null,
      price: basePrice,
      quantity: renewal ? 1 : quantity,
      modifiers: modifiersDetails.map(modifier => ({ price: modifier.basePrice, quantity: modifier.quantity })),
      taxes: isTaxed ? lineTaxes.filter(tax => tax.rate || tax.fixed) : [],
      taxable: isTaxed,
      ...(renewal && { taxIncluded: true }),
      ...(CREDITS.includes(item?.type ?? line.type) && { isCredit: true }),
      ...(agreed && { agreed }),
      snapEligible: item ? item.snapEligible === true : line.snapEligible === true,
    };
    // Devices fetch the pictures that they find here, so nobody sends any.
    const { resourceId = null, resourceUrl = null } = item ?? earlier ?? {};
    const known = item && {
      type: item.type,
      name: (byStaff && line.name) || item.name,
      itemCategoryId: item.itemCategoryId,
      currency: item.currency,
      requiresPreparation: item.requiresPreparation ?? null,
      snapEligible: item.snapEligible === true,
      ...(!isOpen && { customPricing: false, customPrice: null }),
      // The team knows how long it will take; customers get the usual time.
      duration:
        (byStaff ? line.duration : null) ??
        earlier?.duration ??
        ownTerms(item, professionalUserId)?.duration ??
        item.duration ??
        null,
    };
    const fixed = renewal && { quantity: 1, subscriptionSubscriberId: renewal.subscriptionSubscriberId };
    // Of a warehouse that is gone, a till may remember for long.
    const warehouse = line.warehouseId && byStaff ? records.getOwn(owner, 'warehouses', line.warehouseId) : null;
    const row: Fields = {
      ...line,
      ...(line.warehouseId && { warehouseId: warehouse?.id ?? null }),
      ...known,
      resourceId,
      resourceUrl,
      quantity,
      modifiersDetails,
      basePrice,
      agreed,
      madeElsewhere: earlier?.madeElsewhere,
      ...fixed,
    };
    return { totalled, row };
  };

  const lines: SaleLine[] = [];
  const find = (earlier: Fields[] | undefined, line: Fields, name = 'id') =>
    earlier?.find(one => (line.id && one.id === line.id) || (line[name] && one[name] === line[name]));

  const products = (record.products ?? []).map((line: Fields, at: number) => {
    const earlier = find(saved?.order.products, line, 'orderReference');
    const { totalled, row } = readLine(line, earlier, line.orderReference ?? `product ${at}`);
    lines.push(totalled);
    return row;
  });
  const services = (record.services ?? []).map((service: Fields, at: number) => {
    const earlier = find(saved?.services, service, 'reference');
    // What a customer asks for has yet to be agreed, and is nothing that was called off.
    const status = earlier?.status ?? (byStaff ? service.status : null) ?? null;
    const isSameProfessional = (earlier?.professionalUserId ?? null) === (service.professionalUserId ?? null);
    const before = saved && earlier ? { order: saved.order, service: earlier } : null;
    const serviceOnsites = costsOfWay(records, owner, { order: record, service }, before);
    const way = lineOfWay(records, owner, serviceOnsites);
    const serviceItems = (service.serviceItems ?? []).map((line: Fields, place: number) => {
      const same = isSameProfessional ? (find(earlier?.serviceItems, line) ?? earlier?.serviceItems[place]) : undefined;
      const key = service.reference ?? `service ${at}`;
      const { totalled, row } = readLine({ ...line, quantity: 1 }, same, key, service.professionalUserId);
      for (const { price, ...added } of place ? [] : way) {
        totalled.modifiers.push({ price: toAmount(price), quantity: 1 });
        row.modifiersDetails.push({ ...added, basePrice: price });
      }
      if (status !== 'canceled') lines.push(totalled);
      const { quantity, ...kept } = row;
      return kept;
    });
    return { ...service, status, ...(serviceOnsites && { serviceOnsites }), serviceItems } as Fields;
  });

  const reducible = lines.filter(({ isCredit }) => !isCredit);
  const membership = applyMembership(records, owner, draft, reducible);
  const applied = discountsOf(records, owner, draft, reducible);
  return {
    sale: {
      lines,
      carried: saved?.order.carriedTax,
      discounts: applied.map(({ terms }) => readDiscount(terms)),
      orderTaxes: taxes.ofOrder,
      taxIncluded: options.taxSaleIncluded === true,
      cashDiscount: programme && {
        rate: toAmount(programme.setting.rate),
        catalogHasCardPrices: programme.catalogHasCardPrices,
        isOffered: saved?.order.cashDiscountRefused !== true,
      },
    },
    products,
    services,
    relatedDiscounts: [...membership.entries, ...applied.map(({ entry }) => entry)],
    membershipUses: membership.uses,
  };
}
