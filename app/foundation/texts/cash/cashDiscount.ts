/*
 * Labels for the card price and the cash price, in four languages.
 */
import type { Texts } from '@/foundation/texts/Texts';

export const cashDiscount = {
  cash_discount_card_total: { es: 'Con tarjeta', en: 'By card', zh: '刷卡价', ca: 'Amb targeta' },
  cash_discount_cash_total: { es: 'En efectivo', en: 'In cash', zh: '现金价', ca: 'En efectiu' },
} satisfies Texts;
