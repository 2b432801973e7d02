import type { Texts } from '../Texts';

/** Why a shop does not take an order as a customer wants it. */
export const store = {
  store_no_cards: {
    es: 'Aquí se paga en persona. Elige otra forma de pago',
    en: 'This shop is paid in person. Choose another way to pay',
    zh: '此店仅支持当面付款，请更换付款方式',
    ca: 'Aquí es paga en persona. Tria una altra manera de pagar',
  },
  store_card_needed: {
    es: 'Para reservar aquí hace falta una tarjeta',
    en: 'Booking here takes a card',
    zh: '在此预约需要银行卡',
    ca: 'Per reservar aquí cal una targeta',
  },
  store_not_visited: {
    es: 'Este negocio no va a casa de sus clientes',
    en: 'This business does not come to its customers',
    zh: '此商家不提供上门服务',
    ca: 'Aquest negoci no va a casa dels clients',
  },
  store_not_delivered: {
    es: 'Esta tienda no lleva pedidos a casa. Puedes recogerlo',
    en: 'This shop does not deliver. You can pick it up',
    zh: '此店不提供外送，您可以到店自取',
    ca: 'Aquesta botiga no porta comandes a casa. Ho pots recollir',
  },
  /** `%amount%`: what is paid ahead. */
  store_ahead: {
    es: 'Pagas %amount% cuando te confirmen y el resto después de la visita. Si la anulas, no se devuelven.',
    en: 'You pay %amount% once they confirm, and the rest after the visit. If you call it off, it is not refunded.',
    zh: '商家确认后先付 %amount%，其余在服务后支付。如您取消，该款项不予退还。',
    ca: 'Pagues %amount% quan et confirmin i la resta després de la visita. Si l’anul·les, no es tornen.',
  },
  /** `%amount%`: what stays with the shop. */
  store_call_off_question: {
    es: '¿Anular la visita? Los %amount% que pagaste no se devuelven.',
    en: 'Call the visit off? The %amount% that you have paid is not refunded.',
    zh: '要取消预约吗？您已支付的 %amount% 不予退还。',
    ca: 'Vols anul·lar la visita? Els %amount% que vas pagar no es tornen.',
  },
} satisfies Texts;
