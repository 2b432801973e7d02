/*
 * Holds the words for a batch's state, its sales, voids and refunds, and its sums.
 */
import type { Texts } from '@/foundation/texts/Texts';

/**
 * Both status keys also stand in `texts/batch.ts`. `textsOf` answers from the first family that
 * has a key, so new words here show only where no earlier family has it.
 */
export const batch = {
  batch_status_open: { es: 'Abierto', en: 'Open', zh: '未结算', ca: 'Obert' },
  batch_status_closed: { es: 'Cerrado', en: 'Closed', zh: '已结算', ca: 'Tancat' },
  batch_print_count: { es: 'N.º', en: 'No.', zh: '笔数', ca: 'Núm.' },
  batch_chart_sales: { es: 'Ventas', en: 'Sales', zh: '销售', ca: 'Vendes' },
  batch_chart_voids: { es: 'Anulaciones', en: 'Voids', zh: '作废', ca: 'Anul·lacions' },
  batch_chart_refunds: { es: 'Reembolsos', en: 'Refunds', zh: '退款', ca: 'Reemborsaments' },
  batch_field_subtotal: { es: 'Subtotal', en: 'Subtotal', zh: '小计', ca: 'Subtotal' },
  batch_field_tax: { es: 'Impuestos', en: 'Tax', zh: '税费', ca: 'Impostos' },
  batch_field_tip: { es: 'Propinas', en: 'Tips', zh: '小费', ca: 'Propines' },
  batch_field_grand_total: { es: 'Total', en: 'Grand total', zh: '总计', ca: 'Total' },
} satisfies Texts;
