import type { Texts } from '@/foundation/texts/Texts';

/** Ways to pay that the business names itself. */
export const customPaymentTypes = {
  custom_payment_type_manager_title: {
    es: 'Medios de pago propios',
    en: 'Your own payment types',
    zh: '自定义付款方式',
    ca: 'Mitjans de pagament propis',
  },
  custom_payment_type_subtitle: {
    es: 'Cada uno tiene su botón en la caja',
    en: 'Each has a button of its own at the till',
    zh: '每种方式在收银台都有单独的按钮',
    ca: 'Cadascun té el seu botó a la caixa',
  },
  custom_payment_type_words: {
    es: 'cheque, vale, bizum, ticket restaurante',
    en: 'check, voucher, coupon, app',
    zh: '支票 代金券 微信 支付宝',
    ca: 'xec, val, bizum, tiquet restaurant',
  },
  custom_payment_type_empty: {
    es: 'Aún no hay medios propios',
    en: 'No payment types of your own yet',
    zh: '尚无自定义付款方式',
    ca: 'Encara no hi ha mitjans propis',
  },
  custom_payment_type_empty_text: {
    es: 'Añade un cheque, un vale o una aplicación de pago, y la caja los ofrece.',
    en: 'Add a check, a voucher or a payment app, and the till offers it.',
    zh: '添加支票、代金券或支付应用后，收银台即可使用。',
    ca: 'Afegeix un xec, un val o una aplicació de pagament, i la caixa els ofereix.',
  },
  custom_payment_type_add: { es: 'Nuevo medio', en: 'New payment type', zh: '新建付款方式', ca: 'Mitjà nou' },
  custom_payment_type_information: { es: 'Medio de pago', en: 'Payment type', zh: '付款方式', ca: 'Mitjà de pagament' },
  custom_payment_type_name: { es: 'Nombre', en: 'Name', zh: '名称', ca: 'Nom' },
} satisfies Texts;
