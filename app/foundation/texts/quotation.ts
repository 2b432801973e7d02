/*
 * Holds the words for price offers, from the draft to the order or invoice that comes of it, in
 * Spanish, English, Chinese and Catalan. It covers the state of a quotation, its last valid day,
 * the questions asked before it is issued or canceled, and the list with its empty state. Texts
 * with `%date%` are templates: the caller has to put the date in, as nothing here does.
 */
import type { Texts } from './Texts';

/**
 * A converted quotation reads "Accepted", and `quotation_accepted` repeats those words under a key
 * of its own, so new wording has to go into both. Expiry is no `quotation_status_` entry but has
 * separate texts: `quotation_expired` stands alone, while `quotation_expired_on` takes a date. The
 * sentence is kept whole because the date moves: it comes last in English and in the middle in
 * Chinese. Spanish and Catalan bring their own article ("el %date%"), so the date put in must not
 * start with one.
 */
export const quotation = {
  quotation_status_draft: { es: 'Borrador', en: 'Draft', zh: '草稿', ca: 'Esborrany' },
  quotation_status_open: { es: 'Abierto', en: 'Open', zh: '待确认', ca: 'Obert' },
  quotation_status_converted: { es: 'Aceptado', en: 'Accepted', zh: '已接受', ca: 'Acceptat' },
  quotation_status_canceled: { es: 'Cancelado', en: 'Canceled', zh: '已取消', ca: 'Cancel·lat' },
  quotation_detail_title: { es: 'Presupuesto', en: 'Quotation', zh: '报价单', ca: 'Pressupost' },
  quotation_sale_title: { es: 'Presupuesto nuevo', en: 'New quotation', zh: '新报价单', ca: 'Pressupost nou' },
  quotation_valid_until: { es: 'Válido hasta', en: 'Valid until', zh: '有效期至', ca: 'Vàlid fins a' },
  quotation_expired: { es: 'Caducado', en: 'Expired', zh: '已过期', ca: 'Caducat' },
  quotation_expired_on: {
    es: 'Caducó el %date%',
    en: 'Expired %date%',
    zh: '已于 %date% 过期',
    ca: 'Va caducar el %date%',
  },
  quotation_valid_on: { es: 'Hasta el %date%', en: 'Until %date%', zh: '至 %date%', ca: 'Fins al %date%' },
  quotation_submit_confirm: {
    es: '¿Emitir este presupuesto? Recibe su número.',
    en: 'Issue this quotation? It gets its number.',
    zh: '要开具此报价单吗？报价单将获得编号。',
    ca: 'Vols emetre aquest pressupost? Rep el seu número.',
  },
  quotation_convert: { es: 'Hacer el pedido', en: 'Make the order', zh: '生成订单', ca: 'Fer la comanda' },
  quotation_bill: { es: 'Facturar', en: 'Invoice', zh: '开发票', ca: 'Facturar' },
  quotation_accepted: { es: 'Aceptado', en: 'Accepted', zh: '已接受', ca: 'Acceptat' },
  quotation_cancel: {
    es: 'Cancelar el presupuesto',
    en: 'Cancel the quotation',
    zh: '取消报价单',
    ca: 'Cancel·lar el pressupost',
  },
  quotation_cancel_confirm: {
    es: '¿Cancelar este presupuesto?',
    en: 'Cancel this quotation?',
    zh: '要取消此报价单吗？',
    ca: 'Vols cancel·lar aquest pressupost?',
  },
  quotation_tray_title: { es: 'Presupuestos', en: 'Quotations', zh: '报价单', ca: 'Pressupostos' },
  quotation_tray_add: { es: 'Presupuesto nuevo', en: 'New quotation', zh: '新报价单', ca: 'Pressupost nou' },
  quotation_tray_empty: {
    es: 'Aún no hay presupuestos',
    en: 'No quotations yet',
    zh: '还没有报价单',
    ca: 'Encara no hi ha pressupostos',
  },
  quotation_tray_empty_text: {
    es: 'Ofrece tus precios por escrito y haz de ellos un pedido o una factura.',
    en: 'Offer your prices in writing, and make orders or invoices of them.',
    zh: '以书面形式报价，并可转为订单或发票。',
    ca: 'Ofereix els teus preus per escrit i fes-ne una comanda o una factura.',
  },
} satisfies Texts;
