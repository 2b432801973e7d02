import type { Texts } from '@/foundation/texts/Texts';

/** The cards that a shop keeps for a customer. */
export const customerCards = {
  customer_stored_cards: { es: 'Tarjetas guardadas', en: 'Saved cards', zh: '已保存的银行卡', ca: 'Targetes desades' },
  customer_stored_cards_empty: {
    es: 'Aún no hay tarjetas',
    en: 'No saved card yet',
    zh: '暂无已保存的银行卡',
    ca: 'Encara no hi ha targetes',
  },
  customer_online_merchant_required: {
    es: 'Para guardar tarjetas, activa el cobro en línea',
    en: 'To save cards, take payments online',
    zh: '保存银行卡前，请先启用在线收款',
    ca: 'Per desar targetes, activa el cobrament en línia',
  },
  customer_select_online_merchant: {
    es: 'Configurar los cobros',
    en: 'Set up payments',
    zh: '设置收款',
    ca: 'Configura els cobraments',
  },
  customer_card_save_type: {
    es: 'Escribir la tarjeta',
    en: 'Type the card',
    zh: '输入卡信息',
    ca: 'Escriu la targeta',
  },
  customer_card_save_terminal: {
    es: 'Leerla en «%terminal%»',
    en: 'Read it on “%terminal%”',
    zh: '在“%terminal%”上读卡',
    ca: 'Llegeix-la a «%terminal%»',
  },
  customer_card_save_waiting: {
    es: 'Presenta la tarjeta en el terminal',
    en: 'Present the card at the terminal',
    zh: '请在终端上出示银行卡',
    ca: 'Presenta la targeta al terminal',
  },
  customer_card_save_saved: { es: 'Tarjeta guardada', en: 'Card saved', zh: '银行卡已保存', ca: 'Targeta desada' },
  customer_card_save_canceled: {
    es: 'Se canceló en el terminal',
    en: 'Canceled at the terminal',
    zh: '已在终端取消',
    ca: "S'ha cancel·lat al terminal",
  },
  customer_card_save_declined: {
    es: 'El banco ha rechazado la tarjeta',
    en: 'The bank has declined the card',
    zh: '银行拒绝了这张卡',
    ca: 'El banc ha rebutjat la targeta',
  },
  customer_card_save_failed: {
    es: 'No se ha podido guardar la tarjeta',
    en: 'The card could not be saved',
    zh: '无法保存银行卡',
    ca: "No s'ha pogut desar la targeta",
  },
} satisfies Texts;
