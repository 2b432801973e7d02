import type { Texts } from './Texts';

export const payment = {
  payment_method_bank_ending: {
    es: 'Cuenta terminada en {last4}',
    en: 'Account ending in {last4}',
    zh: '尾号为 {last4} 的账户',
    ca: 'Compte acabat en {last4}',
  },
  payment_guard_notification_title: {
    es: 'Cobro en curso',
    en: 'Payment in progress',
    zh: '正在收款',
    ca: 'Cobrament en curs',
  },
  payment_guard_notification_text: {
    es: 'No cierres la aplicación hasta que el terminal termine.',
    en: 'Keep the app open until the terminal is done.',
    zh: '终端完成之前请勿关闭应用。',
    ca: "No tanquis l'aplicació fins que el terminal acabi.",
  },
  payment_guard_notification_ticker: {
    es: 'El terminal está cobrando',
    en: 'The terminal is taking a payment',
    zh: '终端正在收款',
    ca: 'El terminal està cobrant',
  },
  payment_guard_notification_channel: { es: 'Cobros', en: 'Payments', zh: '收款', ca: 'Cobraments' },
} satisfies Texts;
