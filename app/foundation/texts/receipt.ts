import type { Texts } from './Texts';

/** How a customer gets the receipt of what she has paid. */
export const receipt = {
  receipt_title: { es: 'Recibo', en: 'Receipt', zh: '收据', ca: 'Rebut' },
  receipt_email: { es: 'Correo', en: 'E-mail', zh: '邮箱', ca: 'Correu' },
  receipt_sms: { es: 'SMS', en: 'Text message', zh: '短信', ca: 'SMS' },
  receipt_send: { es: 'Enviar recibo', en: 'Send receipt', zh: '发送收据', ca: 'Envia el rebut' },
} satisfies Texts;
