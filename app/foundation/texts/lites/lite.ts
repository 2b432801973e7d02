/*
 * Words for selling and for a checkout that does not go through. The first entries label the
 * products, the search field, the tax and a free amount; the lite_checkout_ entries each explain
 * one cause of failure in full sentences that can be shown as they are. There is no logic here,
 * and the {0} of the tax label is the one placeholder.
 */
import type { Texts } from '../Texts';

/**
 * The first four entries have the same keys and words as `lite` in texts/lite.ts, so new wording
 * in one does not reach the other. Among the checkout messages, the ones about the terminal and
 * the payment details also say what to do next, while those about the total, VeriFactu and a
 * changed order only say what happened. The last one covers three cases at once, an order changed,
 * paid or canceled by somebody else, so it cannot tell the seller which of them it was.
 */
export const lite = {
  lite_products_title: { es: 'Productos', en: 'Products', zh: '商品', ca: 'Productes' },
  lite_sale_search: { es: 'Buscar producto', en: 'Search products', zh: '搜索商品', ca: 'Cerca productes' },
  lite_sale_tax: { es: 'IVA {0} %', en: 'VAT {0}%', zh: '增值税 {0}%', ca: 'IVA {0} %' },
  lite_sale_custom_amount: { es: 'Otro importe', en: 'Other amount', zh: '其他金额', ca: 'Un altre import' },
  lite_checkout_terminal_unavailable: {
    es: 'Este dispositivo no tiene terminal de tarjetas. Elige uno en los ajustes.',
    en: 'This device has no card terminal. Choose one in the settings.',
    zh: '此设备没有刷卡终端，请在设置中选择。',
    ca: "Aquest dispositiu no té terminal de targetes. Tria'n un a la configuració.",
  },
  lite_checkout_error_collector: {
    es: 'El negocio todavía no puede cobrar. Completa los datos de cobro.',
    en: 'The business cannot take payments yet. Complete its payment details.',
    zh: '商家尚不能收款，请先完善收款信息。',
    ca: 'El negoci encara no pot cobrar. Completa les dades de cobrament.',
  },
  lite_checkout_error_total: {
    es: 'Los precios o los impuestos han cambiado desde la venta.',
    en: 'Prices or taxes have changed since the sale.',
    zh: '售出后价格或税率已变更。',
    ca: 'Els preus o els impostos han canviat des de la venda.',
  },
  lite_checkout_error_verifactu: {
    es: 'VeriFactu no ha aceptado el registro de la venta.',
    en: 'VeriFactu did not accept the record of the sale.',
    zh: 'VeriFactu 未接受此销售记录。',
    ca: 'VeriFactu no ha acceptat el registre de la venda.',
  },
  lite_checkout_error_changed: {
    es: 'Alguien ha cambiado, cobrado o cancelado el pedido mientras tanto.',
    en: 'Somebody has changed, paid or canceled the order meanwhile.',
    zh: '期间有人更改、结清或取消了此订单。',
    ca: 'Algú ha canviat, cobrat o cancel·lat la comanda mentrestant.',
  },
} satisfies Texts;
