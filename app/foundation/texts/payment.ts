/*
 * Supplies the wording for taking a payment, from the amount still due through cash, change and
 * card to the receipt and the next bill, along with the notification that asks staff to keep the
 * app open while the terminal works. It is plain data: amounts and numbers come in through
 * placeholders, which whoever shows a text has to replace.
 */
import type { Texts } from './Texts';

/**
 * Placeholder names must stay identical in all four languages, though their place in the sentence
 * may move. Two notations occur: the bank account text has {last4} in braces, the others use
 * percent signs, so a replacement has to match the notation of its entry. In payment_change_from
 * the amount is what was handed over, not the change: 20 given for a bill of 18 reads "Change from
 * 20".
 */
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
  payment_due: { es: 'Por cobrar', en: 'To pay', zh: '应收', ca: 'Per cobrar' },
  payment_part_paid: {
    es: 'Cobrados %paid% de %total%',
    en: '%paid% of %total% received',
    zh: '已收 %paid%，共 %total%',
    ca: 'Cobrats %paid% de %total%',
  },
  payment_exact: { es: 'Justo', en: 'Exact', zh: '正好', ca: 'Just' },
  payment_other_amount: { es: 'Otro importe', en: 'Other amount', zh: '其他金额', ca: 'Un altre import' },
  payment_change: { es: 'Cambio', en: 'Change', zh: '找零', ca: 'Canvi' },
  payment_change_from: {
    es: 'Cambio de %amount%',
    en: 'Change from %amount%',
    zh: '收 %amount%，找零',
    ca: 'Canvi de %amount%',
  },
  payment_received: { es: 'Cobrado', en: 'Payment received', zh: '已收款', ca: 'Cobrat' },
  payment_bill: { es: 'Cuenta %number%', en: 'Bill %number%', zh: '账单 %number%', ca: 'Compte %number%' },
  payment_rest_by_card: {
    es: 'El resto con tarjeta',
    en: 'The rest by card',
    zh: '其余刷卡',
    ca: 'La resta amb targeta',
  },
  payment_print_receipt: { es: 'Imprimir recibo', en: 'Print receipt', zh: '打印小票', ca: 'Imprimeix el rebut' },
  payment_next_bill: { es: 'Siguiente cuenta', en: 'Next bill', zh: '下一张账单', ca: 'Compte següent' },
  payment_changed: {
    es: 'Este pedido acaba de cambiar en otro dispositivo. Mira lo que falta por cobrar.',
    en: 'This order has just changed on another device. Check what is still due.',
    zh: '该订单刚刚在其他设备上更改，请核对应收金额。',
    ca: 'Aquesta comanda acaba de canviar en un altre dispositiu. Mira què falta per cobrar.',
  },
  payment_device_sent: { es: 'Enviado a', en: 'Sent to', zh: '已发送至', ca: 'Enviat a' },
} satisfies Texts;
