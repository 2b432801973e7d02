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
} satisfies Texts;
