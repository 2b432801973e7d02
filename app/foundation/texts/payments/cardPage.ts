import type { Texts } from '@/foundation/texts/Texts';

/** On the page on which a card is typed. */
export const cardPage = {
  payment_page_title: { es: 'Datos de la tarjeta', en: 'Card details', zh: '银行卡信息', ca: 'Dades de la targeta' },
  payment_page_number: { es: 'Número de tarjeta', en: 'Card number', zh: '卡号', ca: 'Número de targeta' },
  payment_page_expiry: {
    es: 'Caducidad (MM/AA)',
    en: 'Expiry (MM/YY)',
    zh: '有效期（月/年）',
    ca: 'Caducitat (MM/AA)',
  },
  payment_page_code: { es: 'Código (CVV)', en: 'Security code', zh: '安全码', ca: 'Codi (CVV)' },
  payment_page_zip: { es: 'Código postal', en: 'ZIP code', zh: '邮政编码', ca: 'Codi postal' },
  payment_page_practice: {
    es: 'Modo de práctica: solo tarjetas de prueba, como 4242 4242 4242 4242.',
    en: 'For practice: test cards only, such as 4242 4242 4242 4242.',
    zh: '练习模式：仅限测试卡，例如 4242 4242 4242 4242。',
    ca: 'Mode de pràctica: només targetes de prova, com ara 4242 4242 4242 4242.',
  },
  payment_page_practice_code: {
    es: 'Modo de práctica: vale cualquier código.',
    en: 'For practice: any code will do.',
    zh: '练习模式：任意安全码均可。',
    ca: 'Mode de pràctica: val qualsevol codi.',
  },
  payment_page_no_bank: {
    es: 'Aquí no se pueden guardar cuentas bancarias.',
    en: 'Bank accounts cannot be saved here.',
    zh: '此处无法保存银行账户。',
    ca: 'Aquí no es poden desar comptes bancaris.',
  },
  payment_page_wrong_number: {
    es: 'Este número no es de una tarjeta de prueba.',
    en: 'This is not the number of a test card.',
    zh: '这不是测试卡号。',
    ca: "Aquest número no és d'una targeta de prova.",
  },
  payment_page_wrong_expiry: {
    es: 'Escribe el mes y el año, aún por llegar.',
    en: 'Enter month and year, still to come.',
    zh: '请输入未过期的月份和年份。',
    ca: 'Escriu el mes i l’any, encara per arribar.',
  },
  payment_page_wrong_code: {
    es: 'Son 3 o 4 cifras, al dorso de la tarjeta.',
    en: 'It has 3 or 4 digits, on the back of the card.',
    zh: '安全码为卡背面的 3 或 4 位数字。',
    ca: 'Són 3 o 4 xifres, al dors de la targeta.',
  },
  payment_page_offline: {
    es: 'No hay conexión. Inténtalo de nuevo.',
    en: 'There is no connection. Try again.',
    zh: '没有网络连接，请重试。',
    ca: 'No hi ha connexió. Torna-ho a provar.',
  },
} satisfies Texts;
