/*
 * Maps two REST collections to their lists, both marked `open`.
 */
import type { Resource } from './rest/resources';

export const discountResources: Record<string, Resource> = {
  discounts: { list: 'discounts', open: true },
  coupons: { list: 'coupons', open: true },
};
