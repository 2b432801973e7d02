/*
 * Words for the status of a gift card. Frozen and blocked are told apart, and the key for frozen
 * ends in freeze.
 */
import type { Texts } from './Texts';

export const gift = {
  gift_cards_status_active: { es: 'Activa', en: 'Active', zh: '有效', ca: 'Activa' },
  gift_cards_status_freeze: { es: 'Congelada', en: 'Frozen', zh: '已冻结', ca: 'Congelada' },
  gift_cards_status_blocked: { es: 'Bloqueada', en: 'Blocked', zh: '已锁定', ca: 'Bloquejada' },
  gift_cards_status_inactive: { es: 'Inactiva', en: 'Inactive', zh: '未启用', ca: 'Inactiva' },
} satisfies Texts;
