/*
 * Titles for two separate searches, one over items and one over settings.
 */
import type { Texts } from './Texts';

export const search = {
  search_items_title: { es: 'Buscar artículos', en: 'Search items', zh: '搜索商品', ca: 'Cerca articles' },
  search_settings_title: { es: 'Buscar ajustes', en: 'Search settings', zh: '搜索设置', ca: 'Cerca a la configuració' },
} satisfies Texts;
