import type { Texts } from './Texts';

/** How a customer gets the receipt of what she has paid. */
export const receipt = {
  receipt_title: { es: 'Recibo', en: 'Receipt', zh: '小票', ca: 'Rebut' },
  receipt_email: { es: 'Correo', en: 'E-mail', zh: '邮箱', ca: 'Correu' },
  receipt_sms: { es: 'SMS', en: 'Text message', zh: '短信', ca: 'SMS' },
  receipt_send: { es: 'Enviar recibo', en: 'Send receipt', zh: '发送小票', ca: 'Envia el rebut' },
  receipt_sms_consent: {
    es: 'El cliente acepta recibir este SMS.',
    en: 'The customer agrees to get this text message.',
    zh: '顾客同意接收此短信。',
    ca: 'El client accepta rebre aquest SMS.',
  },
  receipt_sms_consent_terms: {
    es: 'El cliente acepta recibir este SMS, según las %terms% y la %privacy%.',
    en: 'The customer agrees to get this text message, under the %terms% and the %privacy%.',
    zh: '顾客同意根据%terms%和%privacy%接收此短信。',
    ca: 'El client accepta rebre aquest SMS, segons les %terms% i la %privacy%.',
  },
  receipt_sms_consent_missing: {
    es: 'Pregunta antes si quiere recibir el SMS.',
    en: 'Ask first whether the text message is welcome.',
    zh: '请先确认顾客愿意接收短信。',
    ca: "Pregunta abans si vol rebre l'SMS.",
  },
  receipt_link: {
    es: '¿De quién es la compra?',
    en: 'Whose purchase is it?',
    zh: '这是谁购买的？',
    ca: 'De qui és la compra?',
  },
  receipt_link_add: { es: 'Añadir a %name%', en: 'Add %name%', zh: '添加 %name%', ca: 'Afegeix %name%' },
} satisfies Texts;
