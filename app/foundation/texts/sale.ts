/*
 * Words the sale from an empty cart to a saved or canceled order, together with coupons, the
 * service charge and the cash drawer. Some entries are templates: `%number%` and `%name%` mark
 * where a value goes, and the text is incomplete until it has been put in. The options that govern
 * a sale have their own table, `saleSettings`.
 */
import type { Texts } from './Texts';

/**
 * A placeholder must be spelled the same in the four languages, or the marker itself would show in
 * one of them. With 12 in place of `%number%`, `sale_saved` reads "Order 12 saved".
 * `sale_items_one` and `sale_items_several` hold no placeholder and begin with the noun, so the
 * count has to come from outside the text; Chinese uses the same wording for both.
 */
export const sale = {
  sale_title: { es: 'Nueva venta', en: 'New sale', zh: '新建销售', ca: 'Nova venda' },
  sale_title_saved: { es: 'Pedido %number%', en: 'Order %number%', zh: '订单 %number%', ca: 'Comanda %number%' },
  sale_empty: {
    es: 'Añade lo que se lleva el cliente.',
    en: 'Add what the customer takes.',
    zh: '添加顾客购买的商品。',
    ca: "Afegeix el que s'emporta el client.",
  },
  sale_empty_beside: {
    es: 'Toca un artículo para añadirlo.',
    en: 'Tap an item to add it.',
    zh: '点按商品即可添加。',
    ca: 'Toca un article per afegir-lo.',
  },
  sale_add_items: { es: 'Añadir artículos', en: 'Add items', zh: '添加商品', ca: 'Afegeix articles' },
  sale_items_one: {
    es: 'artículo · Ver el carrito',
    en: 'item · See the cart',
    zh: '件商品 · 查看购物车',
    ca: 'article · Mostra la cistella',
  },
  sale_items_several: {
    es: 'artículos · Ver el carrito',
    en: 'items · See the cart',
    zh: '件商品 · 查看购物车',
    ca: 'articles · Mostra la cistella',
  },
  sale_nothing_yet: {
    es: 'Primero añade un artículo.',
    en: 'Add an item first.',
    zh: '请先添加商品。',
    ca: 'Primer afegeix un article.',
  },
  sale_remove_line: { es: 'Quitar %name%', en: 'Remove %name%', zh: '移除%name%', ca: 'Treu %name%' },
  sale_saved: {
    es: 'Pedido %number% guardado',
    en: 'Order %number% saved',
    zh: '订单 %number% 已保存',
    ca: 'Comanda %number% desada',
  },
  sale_canceled: {
    es: 'Pedido %number% cancelado',
    en: 'Order %number% canceled',
    zh: '订单 %number% 已取消',
    ca: 'Comanda %number% cancel·lada',
  },
  sale_not_editable: {
    es: 'Este pedido ya no se puede cambiar.',
    en: 'This order can no longer be changed.',
    zh: '此订单已无法更改。',
    ca: 'Aquesta comanda ja no es pot canviar.',
  },
  sale_open_drawer: { es: 'Abrir el cajón', en: 'Open the drawer', zh: '打开钱箱', ca: 'Obre el calaix' },
  sale_discard: { es: 'Descartar la venta', en: 'Discard the sale', zh: '放弃销售', ca: 'Descarta la venda' },
  sale_coupon: { es: 'Cupón', en: 'Coupon', zh: '优惠券', ca: 'Cupó' },
  sale_coupon_add: { es: 'Añadir cupón', en: 'Add a coupon', zh: '添加优惠券', ca: 'Afegeix un cupó' },
  sale_coupon_code: { es: 'Código del cupón', en: 'Coupon code', zh: '优惠码', ca: 'Codi del cupó' },
  sale_service_charge: { es: 'Servicio', en: 'Service charge', zh: '服务费', ca: 'Servei' },
} satisfies Texts;
