import type { Texts } from './Texts';

export const commission = {
  commission_title: { es: 'Comisión', en: 'Commission', zh: '提成', ca: 'Comissió' },
} satisfies Texts;
