import { toAmount } from '../amounts';
import { isInForce } from '../schedules/inForce';
import type { Reduction, SaleDiscount, SaleLine, SaleTax } from './saleTotals';

// Which taxes and discounts a sale has: the cloud reads it from its records, a till without a network from its own.

type Fields = Record<string, any>;

const readTax = (tax: Fields): SaleTax => ({
  id: tax.id ?? null,
  name: tax.name ?? '',
  rate: toAmount(tax.rate),
  fixed: toAmount(tax.fixed),
  category: tax.category === 'fee' ? 'fee' : 'tax',
  generateTips: tax.generateTips === true,
});

const AUTOMATIC: Record<string, string> = {
  'quick-order': 'autoQuickOrder',
  'dine-in': 'autoDineIn',
  'take-out': 'autoTakeOut',
  delivery: 'autoDelivery',
};

const isGiven = (value: unknown) => value !== null && value !== undefined && value !== '';

/** The taxes that the account charges, or those chosen for this one order. */
export function taxesInForce(taxes: readonly Fields[], { type, taxConfigurationOverride }: Fields) {
  const chosen: number[] | null = taxConfigurationOverride?.taxIds ?? null;
  const inForce = taxes.filter(({ id, enabled }) => enabled !== false && (!chosen || chosen.includes(id)));
  const ofLines = inForce.filter(tax => tax.type !== 'order');
  const ofItem = (ids: readonly number[]) => ofLines.filter(tax => ids.includes(tax.id)).map(readTax);
  const usual = ofLines.filter(tax => tax.default === true).map(readTax);
  /** The tax that somebody means who has typed only how much it is. */
  const meantBy = (rate: unknown, fixed: unknown) =>
    ofLines.find(
      tax => tax.category !== 'fee' && toAmount(tax.rate) === toAmount(rate) && toAmount(tax.fixed) === toAmount(fixed),
    );
  return {
    ofItem,
    ofOrder: inForce.filter(tax => tax.type === 'order' && (chosen || tax[AUTOMATIC[type]] === true)).map(readTax),
    /** Of what is not in the catalog: its own, as they were typed, else the usual ones. */
    ofTyped: ({ taxRate, taxFixed }: Fields) =>
      isGiven(taxRate) || isGiven(taxFixed)
        ? [readTax(meantBy(taxRate, taxFixed) ?? { rate: taxRate, fixed: taxFixed })]
        : usual,
  };
}

const reductionOf = ({ rate, value }: Fields): Reduction => ({
  rate: Math.min(1, Math.max(0, toAmount(rate))),
  value: Math.max(0, toAmount(value)),
});

/** A limit without terms of its own takes those of its discount. */
export const readDiscount = (discount: Fields): SaleDiscount => {
  const terms = reductionOf(discount);
  const limits = discount.general === true ? [] : (discount.details ?? []);
  return {
    ...terms,
    lineKey: discount.lineKey ?? null,
    limits: limits.map((limit: Fields) => ({
      ...(toAmount(limit.rate) || toAmount(limit.value) ? reductionOf(limit) : terms),
      itemId: limit.itemId ?? null,
      itemCategoryId: limit.itemCategoryId ?? null,
      quantity: limit.applyAll ? Number.POSITIVE_INFINITY : Math.max(1, toAmount(limit.quantity)),
    })),
  };
};

/** Whether a discount or special price holds now; one without hours of its own always does. */
export const holdsNow = (discount: Fields, at: Date): boolean => discount.scheduled !== true || isInForce(discount, at);

/** Whether it takes anything off one of these lines. */
export const concerns = (discount: Fields, lines: readonly Pick<SaleLine, 'itemId' | 'itemCategoryId'>[]) =>
  discount.general === true || !discount.details?.length
    ? lines.length > 0
    : discount.details.some((limit: Fields) =>
        lines.some(({ itemId, itemCategoryId }) =>
          limit.itemId ? limit.itemId === itemId : !!limit.itemCategoryId && limit.itemCategoryId === itemCategoryId,
        ),
      );

/** The lines that were added while it held: what joins an order after a happy hour costs what it costs then. */
export const linesWithin = <Line extends Pick<SaleLine, 'addedAt'>>(
  discount: Fields,
  lines: readonly Line[],
  now: Date,
): Line[] => lines.filter(({ addedAt }) => holdsNow(discount, addedAt ?? now));

/** The discounts that come by themselves, without those that the cashier took off. */
export const assignedDiscounts = <Discount extends Fields>(
  catalog: readonly Discount[],
  excluded: readonly number[],
  at: Date,
  lines: readonly SaleLine[],
): Discount[] =>
  catalog
    .filter(({ id, type }) => type === 'assign' && !excluded.includes(id))
    .filter(discount => concerns(discount, linesWithin(discount, lines, at)));
