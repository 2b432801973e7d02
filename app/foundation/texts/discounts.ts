import type { Texts } from './Texts';

export const discounts = {
  discounts_add: { es: 'Añadir descuento', en: 'Add a discount', zh: '添加折扣', ca: 'Afegeix un descompte' },
} satisfies Texts;
