/*
 * Puts the number of services, products or both in an order into words, choosing between a
 * singular and a plural text.
 */
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { sumOf } from '@/models/amounts';
import type { Order } from '@/models/orders/Order';

const texts = textsOf(orderRecords);

/**
 * Zero takes the plural text, as only exactly 1 is singular.
 */
const say = (count: number, one: string, several: string) => fillText(count === 1 ? one : several, { count });

/** One visit may hold several. */
const servicesIn = ({ services }: Order) => sumOf(services, ({ serviceItems }) => serviceItems?.length || 1);

/**
 * One service with three items and one with none count as 3 + 1 = 4.
 */
export const countServices = (order: Order) =>
  say(servicesIn(order), texts.order_one_service, texts.order_several_services);
export const countProducts = (order: Order) =>
  say(order.getPiecesCount(), texts.order_one_product, texts.order_several_products);
/** Goods and services together. */
export const countLines = (order: Order) =>
  say(servicesIn(order) + order.getPiecesCount(), texts.order_one_product, texts.order_several_products);
