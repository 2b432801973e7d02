/*
 * Holds the words for choosing between the customer's side and the working side of an account.
 * `satisfies` demands all four languages of each entry yet keeps the exact keys, so `textsOf` can
 * offer them by name and refuse a misspelt one.
 */
import type { Texts } from './Texts';

export const account = {
  account_selector: {
    es: '¿Con qué cuenta trabajas?',
    en: 'Which account today?',
    zh: '选择账户',
    ca: 'Amb quin compte treballes?',
  },
  account_client_title: { es: 'Como cliente', en: 'As a customer', zh: '作为顾客', ca: 'Com a client' },
  account_client_text: {
    es: 'Reserva, pide y paga en otros negocios',
    en: 'Book, order and pay at other businesses',
    zh: '在其他店铺预约、下单和付款',
    ca: 'Reserva, demana i paga en altres negocis',
  },
  account_professional_title: { es: 'Para trabajar', en: 'To work', zh: '用于工作', ca: 'Per treballar' },
  account_professional_text: {
    es: 'Tus negocios y tu propia cuenta',
    en: 'Your businesses and your own account',
    zh: '您的店铺和个人账户',
    ca: 'Els teus negocis i el teu propi compte',
  },
} satisfies Texts;
