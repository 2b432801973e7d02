/*
 * A few labels for selling: the product list, its search field, the tax line and a free amount.
 */
import type { Texts } from './Texts';

/**
 * {0} takes the tax rate: with 21, lite_sale_tax reads "IVA 21 %" in Spanish and "VAT 21%" in
 * English, so the space before the sign belongs to the text.
 */
export const lite = {
  lite_products_title: { es: 'Productos', en: 'Products', zh: '商品', ca: 'Productes' },
  lite_sale_search: { es: 'Buscar producto', en: 'Search products', zh: '搜索商品', ca: 'Cerca productes' },
  lite_sale_tax: { es: 'IVA {0} %', en: 'VAT {0}%', zh: '增值税 {0}%', ca: 'IVA {0} %' },
  lite_sale_custom_amount: { es: 'Otro importe', en: 'Other amount', zh: '其他金额', ca: 'Un altre import' },
} satisfies Texts;
