import type { Texts } from '@/foundation/texts/Texts';

/** What a display says to the customer who pays there. */
export const displayPayment = {
  customer_display_pay_question: {
    es: '¿Cómo quieres pagar?',
    en: 'How would you like to pay?',
    zh: '您想如何付款？',
    ca: 'Com vols pagar?',
  },
  customer_display_by_card: { es: 'Con tarjeta', en: 'By card', zh: '刷卡', ca: 'Amb targeta' },
  customer_display_in_cash: { es: 'En efectivo', en: 'In cash', zh: '现金', ca: 'En efectiu' },
  customer_display_thanks: { es: '¡Gracias!', en: 'Thank you!', zh: '谢谢！', ca: 'Gràcies!' },
  customer_display_paid: { es: 'Pagado', en: 'Paid', zh: '已付款', ca: 'Pagat' },
  customer_display_points: {
    es: 'Has ganado %points% puntos',
    en: 'You have earned %points% points',
    zh: '您获得了 %points% 积分',
    ca: 'Has guanyat %points% punts',
  },
  customer_display_points_offer: {
    es: '%points% puntos para ti. ¿Cuál es tu teléfono?',
    en: '%points% points for you. What is your phone number?',
    zh: '您可获得 %points% 积分，请输入手机号码',
    ca: '%points% punts per a tu. Quin és el teu telèfon?',
  },
  customer_display_points_collect: {
    es: 'Guardar los puntos',
    en: 'Collect my points',
    zh: '领取积分',
    ca: 'Guarda els punts',
  },
  customer_display_receipt_question: {
    es: '¿Quieres el recibo?',
    en: 'Would you like a receipt?',
    zh: '您需要小票吗？',
    ca: 'Vols el rebut?',
  },
  customer_display_receipt_paper: { es: 'En papel', en: 'On paper', zh: '纸质小票', ca: 'En paper' },
  customer_display_receipt_sent: {
    es: 'Por correo o SMS',
    en: 'By e-mail or text message',
    zh: '通过邮箱或短信',
    ca: 'Per correu o SMS',
  },
  customer_display_receipt_none: { es: 'Sin recibo', en: 'No receipt', zh: '不需要', ca: 'Sense rebut' },
} satisfies Texts;
