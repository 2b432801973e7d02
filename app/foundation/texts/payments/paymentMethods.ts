import type { Texts } from '@/foundation/texts/Texts';

/** Apart from `payment`, which the till takes along. */
export const paymentMethods = {
  payment_method_title: { es: 'Forma de pago', en: 'Payment method', zh: '付款方式', ca: 'Forma de pagament' },
  payment_method_present: { es: 'En persona', en: 'In person', zh: '当面付款', ca: 'En persona' },
  payment_method_bank: { es: 'Cuenta bancaria', en: 'Bank account', zh: '银行账户', ca: 'Compte bancari' },
} satisfies Texts;
