/*
 * Gives the names of card processors as they are shown to people, the same in all four languages.
 */
import type { Text, Texts } from './Texts';

/**
 * A brand is not translated, so one name fills each language: `everywhere('Azul')` reads "Azul" in
 * Chinese too.
 */
const everywhere = (name: string): Text => ({ es: name, en: name, zh: name, ca: name });

/**
 * The key and the name shown may differ, as `processor_godaddy` shows "GoDaddy Payments"; a new
 * spelling belongs in the name, since code finds the text by its key.
 */
export const processor = {
  processor_stripe: everywhere('Stripe'),
  processor_azul: everywhere('Azul'),
  processor_tsys: everywhere('TSYS'),
  processor_cardnet: everywhere('CardNet'),
  processor_pemberlo: everywhere('Pemberlo'),
  processor_korvalin: everywhere('Korvalin'),
  processor_mastercard: everywhere('Mastercard'),
  processor_magensa: everywhere('Magensa'),
  processor_godaddy: everywhere('GoDaddy Payments'),
} satisfies Texts;
