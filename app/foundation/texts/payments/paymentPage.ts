import type { Texts } from '@/foundation/texts/Texts';

/** On the page to which a payment link leads. */
export const paymentPage = {
  payment_link_order: { es: 'Pedido %number%', en: 'Order %number%', zh: '订单 %number%', ca: 'Comanda %number%' },
  payment_link_invoice: { es: 'Factura %number%', en: 'Invoice %number%', zh: '发票 %number%', ca: 'Factura %number%' },
  payment_link_pay: { es: 'Pagar %amount%', en: 'Pay %amount%', zh: '支付 %amount%', ca: 'Paga %amount%' },
  payment_link_paid: { es: 'Pagado. ¡Gracias!', en: 'Paid. Thank you!', zh: '已支付，谢谢！', ca: 'Pagat. Gràcies!' },
  payment_link_over: {
    es: 'Este enlace ya no sirve. Pide otro al negocio.',
    en: 'This link is no longer good. Ask the shop for another one.',
    zh: '此链接已失效，请向商家索取新链接。',
    ca: 'Aquest enllaç ja no serveix. Demana’n un altre al negoci.',
  },
  payment_link_transfer: {
    es: 'Haz una transferencia a esta cuenta:',
    en: 'Transfer the amount to this account:',
    zh: '请转账至以下账户：',
    ca: 'Fes una transferència a aquest compte:',
  },
  payment_link_counter: {
    es: 'Esto no se puede pagar aquí. Habla con el negocio.',
    en: 'This cannot be paid here. Please ask the shop.',
    zh: '无法在此支付，请联系商家。',
    ca: 'Això no es pot pagar aquí. Parla amb el negoci.',
  },
} satisfies Texts;
