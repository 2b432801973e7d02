/*
 * Words printed or shown on a ticket: the kind of document it is, its number, net amount and tax,
 * and how it was paid. The kinds are kept apart on purpose of wording, since a proforma states
 * that it is not an invoice, while simplified, full and correcting invoices each have their own
 * heading.
 */
import type { Texts } from '../Texts';

/**
 * The zh value repeats the English one in each entry, unlike in the other sets, so a change to an
 * English word here has to be made twice. {0} in lite_ticket_tax takes the rate: 10 gives "IVA 10
 * %" in Spanish and "VAT 10%" in English. lite_ticket_corrects has no number in it and reads as
 * the start of a line that the number of the corrected invoice completes.
 */
export const liteTicket = {
  lite_ticket_proforma: { es: 'Proforma', en: 'Proforma', zh: 'Proforma', ca: 'Proforma' },
  lite_ticket_proforma_text: {
    es: 'Esto no es una factura',
    en: 'This is not an invoice',
    zh: 'This is not an invoice',
    ca: 'Això no és una factura',
  },
  lite_ticket_invoice: {
    es: 'Factura simplificada',
    en: 'Simplified invoice',
    zh: 'Simplified invoice',
    ca: 'Factura simplificada',
  },
  lite_ticket_full_invoice: { es: 'Factura', en: 'Invoice', zh: 'Invoice', ca: 'Factura' },
  lite_ticket_corrects: {
    es: 'Corrige la factura',
    en: 'Corrects invoice',
    zh: 'Corrects invoice',
    ca: 'Corregeix la factura',
  },
  lite_ticket_receipt: { es: 'Ticket', en: 'Receipt', zh: 'Receipt', ca: 'Tiquet' },
  lite_ticket_payment_receipt: {
    es: 'Recibo de pago',
    en: 'Payment receipt',
    zh: 'Payment receipt',
    ca: 'Rebut de pagament',
  },
  lite_ticket_number: { es: 'Número', en: 'Number', zh: 'Number', ca: 'Número' },
  lite_ticket_base: { es: 'Base', en: 'Net', zh: 'Net', ca: 'Base' },
  lite_ticket_tax: { es: 'IVA {0} %', en: 'VAT {0}%', zh: 'VAT {0}%', ca: 'IVA {0} %' },
  lite_ticket_payment: { es: 'Pago', en: 'Payment', zh: 'Payment', ca: 'Pagament' },
  lite_ticket_cash: { es: 'Efectivo', en: 'Cash', zh: 'Cash', ca: 'Efectiu' },
  lite_ticket_card: { es: 'Tarjeta', en: 'Card', zh: 'Card', ca: 'Targeta' },
  lite_ticket_authorization: { es: 'Autorización', en: 'Authorisation', zh: 'Authorisation', ca: 'Autorització' },
} satisfies Texts;
