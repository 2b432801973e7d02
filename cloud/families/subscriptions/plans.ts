/*
 * Prepares plans for storing, fills them out for reading, and works out what a period of one
 * costs. preparePlan checks what was sent against the shop's records and keeps the numbers of
 * parts that remain, while planView turns the stored tax and tag ids back into full entries.
 * termsOf sets the price from an agreed amount or from the plan, special offers and a coupon, and
 * has figuresOf reckon the taxes by the same totalOrder that sales use.
 */
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { toAmount } from '@/models/amounts';
import { holdsNow } from '@/models/orders/saleTerms';
import { type Figures, type Reduction, totalOrder } from '@/models/orders/saleTotals';
import { Refusal } from '../../http';
import { type Call, requireNamed } from '../../rest/call';
import { clockOf } from '../../rest/clocks';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { everSold } from '../catalog/items';
import { taxesNamed } from '../orders/sale';
import { currencyOf } from '../orders/save';

type Fields = Record<string, any>;

/**
 * Keeps the order of the ids, and leaves out those that no longer lead to a record of this owner.
 */
const link = (collection: string, records: Records, owner: OwnerPath, ids: number[] | undefined) =>
  (ids ?? []).flatMap(id => records.getOwn(owner, collection, id) ?? []);

/** A plan with the items, taxes and tags that it names. */
export function planView(records: Records, owner: OwnerPath, { taxIds, tagIds, ...plan }: Row): Row {
  const subscriptionId = plan.id;
  return {
    ...plan,
    items: (plan.items ?? []).map((one: Fields) => ({
      ...one,
      subscriptionId,
      item: everSold(records, owner, 'items', one.itemId),
    })),
    subscriptionTaxes: link('taxes', records, owner, taxIds).map(taxSetting => ({
      taxId: taxSetting.id,
      subscriptionId,
      taxSetting,
    })),
    subscriptionTagAssignations: link('tags', records, owner, tagIds).map(tag => ({
      tagId: tag.id,
      subscriptionId,
      tag,
    })),
  };
}

/** Parts keep their numbers while a plan is changed, since uses are counted by them. */
function numbered(parts: Fields[] = [], known: Fields[] = [], isSame: (one: Fields, other: Fields) => boolean) {
  // A copy, because each match is taken out below: two parts for the same item then get two
  // different numbers.
  const left = [...known];
  // With 1, 2 and 3 known, a new part gets 4 even if 3 is dropped in the same change, so it does
  // not inherit the uses counted for 3.
  let last = Math.max(0, ...known.map(({ id }) => id));
  return parts.map(part => {
    const at = left.findIndex(other => isSame(part, other));
    const id = at < 0 ? ++last : left.splice(at, 1)[0].id;
    return { ...part, id };
  });
}

/** What is stored of a plan that somebody has written. */
export function preparePlan(call: Call, plan: Fields) {
  const { records, owner } = call;
  const { subscriptionTaxIds, subscriptionTagIds, ...sent } = plan;
  // The plan as stored before this change, or null for a new one; its part numbers and currency
  // are carried over.
  const old = plan.id ? records.getOwn(owner, 'subscriptions', plan.id) : null;
  // Written as "not at least zero" so that NaN is refused as well. A free plan passes.
  if (!(toAmount(plan.price) >= 0)) throw new Refusal(400, 'subscription/price', 'The price cannot be below zero');
  const itemIds = (items: Fields[] = []) => items.map(({ itemId }) => itemId);
  requireNamed(call, 'items', itemIds(plan.items), itemIds(old?.items));
  requireNamed(call, 'taxes', subscriptionTaxIds, old?.taxIds);
  requireNamed(call, 'tags', subscriptionTagIds, old?.tagIds);
  // The currency stays as it was when the plan was first stored, even if the shop's has changed
  // since.
  return {
    ...sent,
    currency: old?.currency ?? currencyOf(records, owner),
    items: numbered(plan.items, old?.items, (one, other) => one.itemId === other.itemId),
    specials: numbered(plan.specials, old?.specials, (one, other) => one.id === other.id),
    taxIds: subscriptionTaxIds ?? plan.taxIds ?? [],
    tagIds: subscriptionTagIds ?? plan.tagIds ?? [],
  };
}

// What it costs --------------------------------------------------------------------------------------------------------

/** The cheapest of the special prices that hold now, if any. */
function specialOf(plan: Row, price: number, at: Date) {
  // A rate goes before a value, and neither can push the price below 0: from 30, a rate of 0.2
  // gives 24 and a value of 10 gives 20.
  const offers = (plan.specials ?? [])
    .filter((special: Fields) => holdsNow(special, at))
    .map((special: Fields) => ({
      price: round(Math.max(0, toAmount(special.rate) ? price * (1 - special.rate) : price - toAmount(special.value))),
      followingPeriods: toAmount(special.followingPeriods),
    }));
  // Lowest price first, so of 24 and 20 the offer at 20 is taken; without offers the answer is
  // null.
  return offers.sort((one: Fields, other: Fields) => one.price - other.price)[0] ?? null;
}

/** An amount that somebody has typed has the taxes in it. */
function figuresOf(
  records: Records,
  owner: OwnerPath,
  plan: Row,
  price: number,
  { isWhole = false, coupon = null }: { isWhole?: boolean; coupon?: Reduction | null } = {},
): Figures {
  const options = records.list('entity-options', owner)[0] ?? {};
  // Taxes apply only if the plan says so with a plain true; ids stored without that are passed
  // over.
  const taxes = taxesNamed(records, owner, plan.allowedTaxes === true ? plan.taxIds : []);
  const line = { key: 'plan', itemId: null, itemCategoryId: null, price, quantity: 1, modifiers: [], taxes };
  // isWhole makes the taxes part of the price whatever the shop's setting, so an agreed 12 stays
  // 12 in total.
  return totalOrder({
    lines: [{ ...line, taxable: taxes.length > 0, snapEligible: false }],
    discounts: coupon ? [{ ...coupon, lineKey: null, limits: [] }] : [],
    orderTaxes: [],
    taxIncluded: isWhole || options.taxSaleIncluded === true,
    cashDiscount: null,
  }).card;
}

interface Wishes {
  members: number;
  /** Agreed on, in place of the plan's. */
  amount?: number | null;
  /** What a coupon takes off the first payment. */
  coupon?: Reduction | null;
}

/** What a period costs with so many vehicles: the first one, and those that follow. */
export function termsOf(records: Records, owner: OwnerPath, plan: Row, { members, amount = null, coupon }: Wishes) {
  // An agreed amount overrides vehicles, offers and coupon alike. Since the test is for null, an
  // agreed 0 is kept as a free membership.
  if (amount !== null) {
    const first = figuresOf(records, owner, plan, amount, { isWhole: true });
    return { first, amount, special: null };
  }
  // At a price of 30 and a group price of 10, three vehicles cost 50. With none or one it is the
  // plain 30.
  const price = toAmount(plan.price) + toAmount(plan.groupPrice) * Math.max(0, members - 1);
  const usual = figuresOf(records, owner, plan, price);
  const offer = specialOf(plan, price, clockOf(records, owner).shown());
  if (!offer && !coupon) return { first: usual, amount: usual.total, special: null };
  const offered = offer ? figuresOf(records, owner, plan, offer.price) : usual;
  // The coupon comes on top of the offer: from an offer of 24, a value of 10 leaves 14 before
  // taxes.
  const first = coupon ? figuresOf(records, owner, plan, offer?.price ?? price, { coupon }) : offered;
  // The period that starts now counts too, so 2 following periods make 3. With a coupon alone it
  // is 1 period at the usual amount, and only first is lower.
  const special = { amount: offered.total, periods: 1 + (offer?.followingPeriods ?? 0) };
  return { first, amount: usual.total, special: coupon ? { ...special, first: first.total } : special };
}
