import type { Texts } from './Texts';

export const search = {
  search_items_title: { es: 'Buscar artículos', en: 'Search items', zh: '搜索商品', ca: 'Cerca articles' },
} satisfies Texts;
