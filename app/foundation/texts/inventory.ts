/*
 * Holds the word for a warehouse in the four languages.
 */
import type { Texts } from './Texts';

export const inventory = {
  inventory_warehouse: { es: 'Almacén', en: 'Warehouse', zh: '仓库', ca: 'Magatzem' },
} satisfies Texts;
