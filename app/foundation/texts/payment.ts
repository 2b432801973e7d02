import type { Texts } from './Texts';

export const payment = {
  payment_method_bank_ending: {
    es: 'Cuenta terminada en {last4}',
    en: 'Account ending in {last4}',
    zh: '尾号为 {last4} 的账户',
    ca: 'Compte acabat en {last4}',
  },
} satisfies Texts;
