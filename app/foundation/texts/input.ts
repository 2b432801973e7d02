/*
 * Speaks for a whole form and sends people to its marked fields.
 */
import type { Texts } from './Texts';

export const input = {
  input_generic_error: {
    es: 'Revisa los campos marcados.',
    en: 'Check the marked fields.',
    zh: '请检查标出的字段。',
    ca: 'Revisa els camps marcats.',
  },
} satisfies Texts;
