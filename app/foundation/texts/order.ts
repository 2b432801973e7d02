/*
 * Tells the seller that stock is too short, with a line for an item: "Tea: 2 left", or "Item 17: 2
 * left" by its id when there is no name.
 */
import type { Texts } from './Texts';

export const order = {
  order_error_negative_stock_not_allowed: {
    es: 'No hay existencias suficientes para esta venta.',
    en: 'There is not enough stock for this sale.',
    zh: '库存不足，无法完成这笔销售。',
    ca: 'No hi ha prou existències per a aquesta venda.',
  },
  order_error_negative_stock_item_line: {
    es: '%name%: quedan %available%',
    en: '%name%: %available% left',
    zh: '%name%：剩余 %available%',
    ca: '%name%: en queden %available%',
  },
  order_error_negative_stock_item_line_no_name: {
    es: 'Artículo %id%: quedan %available%',
    en: 'Item %id%: %available% left',
    zh: '商品 %id%：剩余 %available%',
    ca: 'Article %id%: en queden %available%',
  },
} satisfies Texts;
