import type { Texts } from './Texts';

export const discounts = {
  discounts_add: { es: 'Añadir descuento', en: 'Add a discount', zh: '添加折扣', ca: 'Afegeix un descompte' },
  discounts_none: {
    es: 'Aún no hay descuentos guardados.',
    en: 'There are no saved discounts yet.',
    zh: '还没有保存的折扣。',
    ca: 'Encara no hi ha descomptes desats.',
  },
  discounts_as: { es: 'en %unit%', en: 'as %unit%', zh: '按 %unit%', ca: 'en %unit%' },
  discounts_other: { es: 'Otro', en: 'Other', zh: '其他', ca: 'Un altre' },
} satisfies Texts;
