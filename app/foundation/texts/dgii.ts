import type { Texts } from './Texts';

export const dgii = {
  dgii_encf: { es: 'e-NCF', en: 'e-NCF', zh: 'e-NCF', ca: 'e-NCF' },
  dgii_sequence_expiration: { es: 'Vence', en: 'Valid until', zh: '有效期至', ca: 'Venç' },
  dgii_modified_encf: { es: 'e-NCF modificado', en: 'Amended e-NCF', zh: '被修改的 e-NCF', ca: 'e-NCF modificat' },
} satisfies Texts;
