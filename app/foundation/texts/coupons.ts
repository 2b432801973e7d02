/*
 * Labels a coupon's name and words two failed lookups: one for a coupon that is missing or
 * expired, one for a code matching neither coupon nor gift card.
 */
import type { Texts } from './Texts';

export const coupons = {
  coupons_not_found: {
    es: 'Ese cupón no existe o ya no vale.',
    en: 'That coupon does not exist or has expired.',
    zh: '没有此优惠券，或已失效。',
    ca: 'Aquest cupó no existeix o ja no val.',
  },
  coupons_code_unknown: {
    es: 'Este código no es de ningún cupón ni tarjeta regalo.',
    en: 'No coupon or gift card has this code.',
    zh: '没有对应此码的优惠券或礼品卡。',
    ca: 'Aquest codi no és de cap cupó ni targeta regal.',
  },
  coupons_name: { es: 'Nombre del cupón', en: 'Coupon name', zh: '优惠券名称', ca: 'Nom del cupó' },
} satisfies Texts;
