/*
 * Labels for taking a customer's signature on the screen, with a way to go on without one.
 */
import type { Texts } from './Texts';

export const signature = {
  signature_title: { es: 'Firma del cliente', en: 'Customer signature', zh: '顾客签名', ca: 'Firma del client' },
  signature_here: { es: 'Firma aquí', en: 'Sign here', zh: '请在此签名', ca: 'Firma aquí' },
  signature_skip: { es: 'Sin firma', en: 'No signature', zh: '不签名', ca: 'Sense firma' },
} satisfies Texts;
