import type { Texts } from '@/foundation/texts/Texts';

/** Cards that are kept to pay with later. */
export const savedCards = {
  // Why a charge was refused
  payment_card_declined: {
    es: 'El banco ha rechazado la tarjeta.',
    en: 'The bank has declined the card.',
    zh: '银行拒绝了这张卡。',
    ca: 'El banc ha rebutjat la targeta.',
  },
  payment_card_funds: {
    es: 'La tarjeta no tiene fondos suficientes.',
    en: 'There is not enough money on the card.',
    zh: '卡内余额不足。',
    ca: 'La targeta no té prou fons.',
  },
  payment_card_expired: {
    es: 'La tarjeta ha caducado.',
    en: 'The card has expired.',
    zh: '这张卡已过期。',
    ca: 'La targeta ha caducat.',
  },
  payment_card_code_missing: {
    es: 'El banco pide el código de la tarjeta.',
    en: 'The bank asks for the code of the card.',
    zh: '银行要求提供卡的安全码。',
    ca: 'El banc demana el codi de la targeta.',
  },
  payment_card_no_merchant: {
    es: 'Aquí aún no se cobran tarjetas en línea.',
    en: 'Cards are not charged online here yet.',
    zh: '此处尚未启用在线刷卡。',
    ca: 'Aquí encara no es cobren targetes en línia.',
  },
  payment_card_not_connected: {
    es: 'El procesador de tarjetas no está conectado.',
    en: 'The card processor is not connected.',
    zh: '尚未连接银行卡处理商。',
    ca: 'El processador de targetes no està connectat.',
  },
} satisfies Texts;
