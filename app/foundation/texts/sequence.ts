import type { Texts } from './Texts';

/** How orders and other papers are numbered. */
export const sequence = {
  sequence_orders: { es: 'Números de pedido', en: 'Order numbers', zh: '订单编号', ca: 'Números de comanda' },
  sequence_next: { es: 'El próximo pedido', en: 'The next order', zh: '下一个订单', ca: 'La comanda següent' },
  sequence_prefix: { es: 'Delante', en: 'Before the number', zh: '编号前缀', ca: 'Davant' },
  sequence_suffix: { es: 'Detrás', en: 'After the number', zh: '编号后缀', ca: 'Darrere' },
  sequence_separator: { es: 'Separador', en: 'Between them', zh: '分隔符', ca: 'Separador' },
  sequence_none: { es: 'Nada', en: 'Nothing', zh: '无', ca: 'Res' },
  sequence_custom: { es: 'Texto propio', en: 'Your own text', zh: '自定义', ca: 'Text propi' },
  sequence_digits: { es: 'Cifras', en: 'Digits', zh: '位数', ca: 'Xifres' },
  sequence_digits_none: { es: 'Las que hagan falta', en: 'As many as needed', zh: '按需', ca: 'Les que calguin' },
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
