/*
 * Labels an extra charge, in four languages.
 */
import type { Texts } from './Texts';

/**
 * The only key has no prefix, so it equals the constant's name.
 */
export const surcharge = {
  surcharge: { es: 'Recargo', en: 'Surcharge', zh: '附加费', ca: 'Recàrrec' },
} satisfies Texts;
