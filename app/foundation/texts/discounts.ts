/*
 * Holds what is said where discounts are given by hand, added and kept. The case of having none is
 * worded twice: as a single line, and as a title with a text that suggests which ones to keep.
 */
import type { Texts } from './Texts';

/**
 * The mark %unit% has to stay as it is in each language, as it is the place for the unit.
 */
export const discounts = {
  discounts_add: { es: 'Añadir descuento', en: 'Add a discount', zh: '添加折扣', ca: 'Afegeix un descompte' },
  discounts_none: {
    es: 'Aún no hay descuentos para dar a mano.',
    en: 'There are no discounts to give by hand yet.',
    zh: '还没有可手动使用的折扣。',
    ca: 'Encara no hi ha descomptes per donar a mà.',
  },
  discounts_as: { es: 'en %unit%', en: 'as %unit%', zh: '按 %unit%', ca: 'en %unit%' },
  discounts_other: { es: 'Otro', en: 'Other', zh: '其他', ca: 'Un altre' },
  discounts_discounts: { es: 'Descuentos', en: 'Discounts', zh: '折扣', ca: 'Descomptes' },
  discounts_empty_title: {
    es: 'Aún no hay descuentos',
    en: 'No discounts yet',
    zh: '暂无折扣',
    ca: 'Encara no hi ha descomptes',
  },
  discounts_empty_text: {
    es: 'Guarda los que das a menudo: a vecinos, a última hora, por un error.',
    en: 'Keep the ones you give often: to neighbors, late in the day, after a mistake.',
    zh: '保存常用的折扣：给邻居、收市前或出错时。',
    ca: 'Desa els que fas sovint: a veïns, a última hora, per un error.',
  },
} satisfies Texts;
