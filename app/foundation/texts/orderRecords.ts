import type { Texts } from './Texts';

/** Saved orders: their lists and pages. Apart from `order`, which the till takes along. */
export const orderRecords = {
  order_one_service: { es: '%count% servicio', en: '%count% service', zh: '%count% 项服务', ca: '%count% servei' },
  order_several_services: {
    es: '%count% servicios',
    en: '%count% services',
    zh: '%count% 项服务',
    ca: '%count% serveis',
  },
  order_one_product: { es: '%count% artículo', en: '%count% item', zh: '%count% 件商品', ca: '%count% article' },
  order_several_products: {
    es: '%count% artículos',
    en: '%count% items',
    zh: '%count% 件商品',
    ca: '%count% articles',
  },
  order_total_paid: { es: 'Pagado', en: 'Paid', zh: '已付', ca: 'Pagat' },
  order_total_remaining: { es: 'Falta por cobrar', en: 'Still to pay', zh: '待收', ca: 'Falta per cobrar' },
} satisfies Texts;
