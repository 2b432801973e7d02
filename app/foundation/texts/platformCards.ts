/*
 * Names the kinds of card, namely gift card, coupon and member card, and labels the action that
 * adds one to the phone's wallet.
 */
import type { Texts } from './Texts';

export const platformCards = {
  platform_card_gift: { es: 'Tarjeta regalo', en: 'Gift card', zh: '礼品卡', ca: 'Targeta regal' },
  platform_card_coupon: { es: 'Cupón', en: 'Coupon', zh: '优惠券', ca: 'Cupó' },
  platform_card_member: { es: 'Tarjeta de miembro', en: 'Member card', zh: '会员卡', ca: 'Targeta de membre' },
  platform_card_wallet: {
    es: 'Añadir a la cartera del teléfono',
    en: "Add to the phone's wallet",
    zh: '添加到手机钱包',
    ca: 'Afegeix a la cartera del telèfon',
  },
} satisfies Texts;
