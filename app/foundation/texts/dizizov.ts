import type { Texts } from './Texts';

/** Of the partner bank. */
export const dizizov = {
  dizizov_wow_link_title: {
    es: 'Vincular con Dizizov',
    en: 'Link with Dizizov',
    zh: '关联 Dizizov',
    ca: 'Vincular amb Dizizov',
  },
  dizizov_wow_scan_hint: {
    es: 'Código de Dizizov',
    en: 'Code from Dizizov',
    zh: 'Dizizov 提供的码',
    ca: 'Codi de Dizizov',
  },
  dizizov_expense_from_bank_line: { es: 'Cargo del banco', en: 'Bank charge', zh: '银行扣款', ca: 'Càrrec del banc' },
  dizizov_expense_create_supplier: {
    es: '¿Añadir :name a los proveedores?',
    en: 'Add :name to the suppliers?',
    zh: '将 :name 添加为供应商？',
    ca: 'Afegir :name als proveïdors?',
  },
} satisfies Texts;
