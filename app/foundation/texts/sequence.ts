import type { Texts } from './Texts';

/** How orders and other papers are numbered. */
export const sequence = {
  sequence_orders: { es: 'Números de pedido', en: 'Order numbers', zh: '订单编号', ca: 'Números de comanda' },
  sequence_invoicing: { es: 'Facturación', en: 'Invoicing', zh: '开票', ca: 'Facturació' },
  sequence_numbers: { es: 'Numeración', en: 'Numbers', zh: '编号', ca: 'Numeració' },
  sequence_invoices: { es: 'Números de factura', en: 'Invoice numbers', zh: '发票编号', ca: 'Números de factura' },
  sequence_expenses: { es: 'Números de gasto', en: 'Expense numbers', zh: '支出编号', ca: 'Números de despesa' },
  sequence_quotations: {
    es: 'Números de presupuesto',
    en: 'Quotation numbers',
    zh: '报价单编号',
    ca: 'Números de pressupost',
  },
  sequence_next: { es: 'El próximo', en: 'The next one', zh: '下一个', ca: 'El següent' },
  sequence_continue: { es: 'Seguir desde', en: 'Continue from', zh: '从此号继续', ca: 'Continua des de' },
  sequence_prefix: { es: 'Delante', en: 'Before the number', zh: '编号前缀', ca: 'Davant' },
  sequence_suffix: { es: 'Detrás', en: 'After the number', zh: '编号后缀', ca: 'Darrere' },
  sequence_separator: { es: 'Separador', en: 'Between them', zh: '分隔符', ca: 'Separador' },
  sequence_none: { es: 'Nada', en: 'Nothing', zh: '无', ca: 'Res' },
  sequence_custom: { es: 'Texto propio', en: 'Your own text', zh: '自定义', ca: 'Text propi' },
  sequence_digits: { es: 'Cifras', en: 'Digits', zh: '位数', ca: 'Xifres' },
  sequence_digits_none: { es: 'Las que hagan falta', en: 'As many as needed', zh: '按需', ca: 'Les que calguin' },
  sequence_given: {
    es: 'Ese número ya lo tiene un documento.',
    en: 'A document has that number already.',
    zh: '该编号已被其他单据使用。',
    ca: 'Un document ja té aquest número.',
  },
  sequence_reset: {
    es: 'Volver a empezar en 1',
    en: 'Start again at 1',
    zh: '从 1 重新开始',
    ca: "Torna a començar per l'1",
  },
  sequence_reset_question: {
    es: '¿Volver a empezar en 1?\nLos pedidos que ya existen conservan su número.',
    en: 'Start again at 1?\nOrders that exist keep their numbers.',
    zh: '要从 1 重新开始吗？\n已有订单的编号不变。',
    ca: "Vols tornar a començar per l'1?\nLes comandes que ja existeixen conserven el número.",
  },
} satisfies Texts;
