/*
 * Words for the status and the type of an invoice. Void and canceled are two statuses with a word
 * each, and the Spanish and Catalan ones are feminine, to agree with factura.
 */
import type { Texts } from './Texts';

/**
 * All types is no type of invoice but the choice that leaves none out.
 */
export const invoice = {
  invoice_status_draft: { es: 'Borrador', en: 'Draft', zh: '草稿', ca: 'Esborrany' },
  invoice_status_open: { es: 'Abierta', en: 'Open', zh: '未付', ca: 'Oberta' },
  invoice_status_paid: { es: 'Pagada', en: 'Paid', zh: '已付', ca: 'Pagada' },
  invoice_status_void: { es: 'Anulada', en: 'Void', zh: '已作废', ca: 'Anul·lada' },
  invoice_status_canceled: { es: 'Cancelada', en: 'Canceled', zh: '已取消', ca: 'Cancel·lada' },
  invoice_type_all: { es: 'Todos los tipos', en: 'All types', zh: '所有类型', ca: 'Tots els tipus' },
  invoice_type_balance_renewal: {
    es: 'Renovación de crédito',
    en: 'Credit renewal',
    zh: '额度续期',
    ca: 'Renovació de crèdit',
  },
  invoice_type_on_demand: { es: 'A petición', en: 'On request', zh: '按需开具', ca: 'A petició' },
  invoice_type_quick: { es: 'Factura rápida', en: 'Quick invoice', zh: '快速发票', ca: 'Factura ràpida' },
} satisfies Texts;
