import type { Texts } from '@/foundation/texts/Texts';

/** For whoever prepares a raffle; `raffle` has what a sale says. */
export const raffleRecords = {
  raffle_initial: {
    es: 'Participaciones a la venta',
    en: 'Entries to sell',
    zh: '发售数量',
    ca: 'Participacions a la venda',
  },
  raffle_remaining: { es: 'Quedan', en: 'Still for sale', zh: '剩余', ca: 'En queden' },
  raffle_generated: { es: 'Vendidas', en: 'Sold', zh: '已售', ca: 'Venudes' },
  raffle_quantity_low: {
    es: 'Ya se han vendido {0}: no puede haber menos.',
    en: '{0} are sold already: there cannot be fewer.',
    zh: '已售出 {0} 份，不能少于此数。',
    ca: "Ja se n'han venut {0}: no n'hi pot haver menys.",
  },
  raffle_sale: { es: 'Cuándo se vende', en: 'When it is sold', zh: '发售时间', ca: 'Quan es ven' },
  raffle_sale_start: { es: 'Desde', en: 'From', zh: '开始', ca: 'Des del' },
  raffle_sale_end: { es: 'Hasta', en: 'Until', zh: '结束', ca: 'Fins al' },
  raffle_sale_wrong: {
    es: 'Tiene que empezar antes de terminar.',
    en: 'It must begin before it ends.',
    zh: '开始时间须早于结束时间。',
    ca: "Ha de començar abans d'acabar.",
  },
  raffle_hour: { es: 'Hora', en: 'Time', zh: '时间', ca: 'Hora' },
  raffle_max_per_customer_label: {
    es: 'Máximo por cliente',
    en: 'Most for one customer',
    zh: '每位顾客上限',
    ca: 'Màxim per client',
  },
  raffle_sequence_title: {
    es: 'Números de las participaciones',
    en: 'Numbers on the entries',
    zh: '参与编号',
    ca: 'Números de les participacions',
  },
  raffle_sequence_next: { es: 'Siguiente número', en: 'Next number', zh: '下一个编号', ca: 'Número següent' },
  raffle_sequence_prefix: { es: 'Antes del número', en: 'Before the number', zh: '编号前缀', ca: 'Abans del número' },
  raffle_sequence_suffix: {
    es: 'Después del número',
    en: 'After the number',
    zh: '编号后缀',
    ca: 'Després del número',
  },
  raffle_sequence_separator: { es: 'Entre ambos', en: 'Between them', zh: '分隔符', ca: 'Entremig' },
  raffle_sequence_pad: { es: 'Cifras', en: 'Digits', zh: '位数', ca: 'Xifres' },
} satisfies Texts;
