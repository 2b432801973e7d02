import type { Texts } from './Texts';

/** What somebody does in the business that she works for. */
export const trade = {
  trade_title: { es: 'Tu trabajo', en: 'Your work', zh: '您的工作', ca: 'La teva feina' },
  trade_role: { es: '¿Qué haces aquí?', en: 'What do you do here?', zh: '您在这里做什么？', ca: 'Què hi fas?' },
  trade_role_both: { es: 'Atiendo y vendo', en: 'I serve and sell', zh: '服务并收银', ca: 'Atenc i venc' },
  trade_role_both_text: {
    es: 'Tienes citas y también cobras.',
    en: 'You have appointments, and take money too.',
    zh: '您既有预约，也负责收款。',
    ca: 'Tens cites i també cobres.',
  },
  trade_role_provider: { es: 'Atiendo a clientes', en: 'I serve customers', zh: '服务顾客', ca: 'Atenc clients' },
  trade_role_provider_text: {
    es: 'Te pueden reservar citas.',
    en: 'Appointments can be booked with you.',
    zh: '顾客可以预约您的服务。',
    ca: 'Et poden reservar cites.',
  },
  trade_role_seller: { es: 'Vendo', en: 'I sell', zh: '销售', ca: 'Venc' },
  trade_role_seller_text: {
    es: 'Cobras, y nadie te reserva citas.',
    en: 'You take money, and nobody books you.',
    zh: '您负责收款，不接受预约。',
    ca: 'Cobres, i ningú no et reserva cites.',
  },
  trade_category: {
    es: '¿A qué te dedicas tú?',
    en: 'What is your own trade?',
    zh: '您个人的行业？',
    ca: 'A què et dediques tu?',
  },
  trade_search: { es: 'Buscar un oficio', en: 'Find a trade', zh: '查找行业', ca: 'Cerca un ofici' },
} satisfies Texts;
