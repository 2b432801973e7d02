/*
 * Decides whether a line already has a discount, so that the editor can withhold the button for
 * another.
 */
import type { OrderDiscount } from '@/models/orders/OrderDiscount';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import { DiscountType } from '@/models/prices/Discount';

/**
 * Ids are compared as numbers, so '7' equals 7; a null id on the line matches nothing.
 */
const isSame = (one: number | null | undefined, other: number | null) =>
  other !== null && Number(one) === Number(other);

/** Whether somebody has already given this line a discount, by itself or with its item or category. */
export const hasOwnDiscount = (line: OrderProduct, discounts: readonly OrderDiscount[]) =>
  discounts.some(({ discount }) => {
    if (!discount || discount.type === DiscountType.ASSIGN) return false;
    const { lineKey, details } = discount;
    // A line key settles it alone; item and category ids are then ignored.
    if (lineKey) return lineKey === line.orderReference || lineKey === line.reference;
    const named = [discount.toJSON(), ...(details ?? [])];
    return named.some(
      ({ itemId, itemCategoryId }) => isSame(itemId, line.itemId) || isSame(itemCategoryId, line.itemCategoryId),
    );
  });
