/*
 * Names currencies in four languages. Each key ends in the ISO 4217 code in lower case, so EUR is
 * found under currency_name_eur.
 */
import type { Texts } from './Texts';

export const currency = {
  currency_name_usd: { es: 'Dólar estadounidense', en: 'US dollar', zh: '美元', ca: 'Dòlar dels Estats Units' },
  currency_name_cad: { es: 'Dólar canadiense', en: 'Canadian dollar', zh: '加拿大元', ca: 'Dòlar canadenc' },
  currency_name_dop: { es: 'Peso dominicano', en: 'Dominican peso', zh: '多米尼加比索', ca: 'Peso dominicà' },
  currency_name_eur: { es: 'Euro', en: 'Euro', zh: '欧元', ca: 'Euro' },
} satisfies Texts;
