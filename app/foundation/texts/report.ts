/*
 * Gives the titles of sales, invoice, quotation and payment documents in Spanish, English, Chinese
 * and Catalan, as constant data with no logic.
 */
import type { Texts } from './Texts';

/**
 * The last part of a key does not settle its title: `_invoice` reads "Invoice" after `order` but
 * "Quotation" after `quotation`. `satisfies` checks the entries against `Texts` while the constant
 * keeps its own exact keys for the type checker.
 */
export const report = {
  report_name_order: { es: 'Informe de ventas', en: 'Sales report', zh: '销售报表', ca: 'Informe de vendes' },
  report_name_order_advanced: {
    es: 'Informe detallado de ventas',
    en: 'Detailed sales report',
    zh: '销售明细报表',
    ca: 'Informe detallat de vendes',
  },
  report_name_order_receipt: { es: 'Recibo', en: 'Receipt', zh: '小票', ca: 'Rebut' },
  report_name_order_invoice: { es: 'Factura', en: 'Invoice', zh: '发票', ca: 'Factura' },
  report_name_invoice_invoice: { es: 'Factura', en: 'Invoice', zh: '发票', ca: 'Factura' },
  report_name_invoice_receipt: {
    es: 'Recibo de la factura',
    en: 'Invoice receipt',
    zh: '发票收据',
    ca: 'Rebut de la factura',
  },
  report_name_quotation_invoice: { es: 'Presupuesto', en: 'Quotation', zh: '报价单', ca: 'Pressupost' },
  report_name_transaction_receipt: {
    es: 'Recibo del pago',
    en: 'Payment receipt',
    zh: '付款收据',
    ca: 'Rebut del pagament',
  },
} satisfies Texts;
