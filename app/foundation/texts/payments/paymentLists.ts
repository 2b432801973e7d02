import type { Texts } from '@/foundation/texts/Texts';

/** Lists of payments, and what they add up to. */
export const paymentLists = {
  payments_invoice: { es: 'Factura', en: 'Invoice', zh: '发票', ca: 'Factura' },
  payments_all: { es: 'Todos los cobros', en: 'All payments', zh: '全部收款', ca: 'Tots els cobraments' },
  payments_find: { es: 'Buscar un cobro', en: 'Find a payment', zh: '查找收款', ca: 'Cerca un cobrament' },
  payments_report: { es: 'Cobros', en: 'Payments', zh: '收款', ca: 'Cobraments' },
  payments_by_way: {
    es: 'Por forma de pago',
    en: 'By way of paying',
    zh: '按支付方式',
    ca: 'Per forma de pagament',
  },
  payments_none: {
    es: 'Sin cobros en este periodo',
    en: 'No payments in this period',
    zh: '此期间没有收款',
    ca: 'Sense cobraments en aquest període',
  },
  payments_none_text: {
    es: 'Elige otras fechas para ver más.',
    en: 'Choose other dates to see more.',
    zh: '请选择其他日期查看。',
    ca: "Tria unes altres dates per veure'n més.",
  },
  payments_calculate: { es: 'Calcular', en: 'Calculate', zh: '计算', ca: 'Calcula' },
  payments_from: { es: 'Desde', en: 'From', zh: '从', ca: 'Des de' },
  payments_to: { es: 'Hasta', en: 'Until', zh: '至', ca: 'Fins a' },
  payments_count: {
    es: 'Cobros (%count%)',
    en: 'Payments (%count%)',
    zh: '收款（%count%）',
    ca: 'Cobraments (%count%)',
  },
  payments_voids: {
    es: 'Anulaciones (%count%)',
    en: 'Voids (%count%)',
    zh: '撤销（%count%）',
    ca: 'Anul·lacions (%count%)',
  },
  payments_refunds: {
    es: 'Reembolsos (%count%)',
    en: 'Refunds (%count%)',
    zh: '退款（%count%）',
    ca: 'Reemborsaments (%count%)',
  },
  payments_taken: { es: 'Ingresos', en: 'Earned', zh: '净收入', ca: 'Ingressos' },
  /** In one way, whatever it was for. */
  payments_paid_so: { es: 'Pagado así', en: 'Paid this way', zh: '以此方式支付', ca: 'Pagat així' },
  payments_all_these: {
    es: 'Todos estos cobros',
    en: 'All these payments',
    zh: '以上收款合计',
    ca: 'Tots aquests cobraments',
  },
  /** With an earlier sale on credit, or when somebody bought the gift card that pays now. */
  payments_earned_before: { es: 'Contado antes', en: 'Earned before', zh: '此前已计入', ca: 'Comptat abans' },
  payments_print_totals: {
    es: 'Imprimir los totales',
    en: 'Print the totals',
    zh: '打印合计',
    ca: 'Imprimeix els totals',
  },
  payments_print_all: {
    es: 'Imprimir con cada cobro',
    en: 'Print with each payment',
    zh: '打印含每笔收款',
    ca: 'Imprimeix amb cada cobrament',
  },
  payments_type: { es: 'Tipo', en: 'Type', zh: '类型', ca: 'Tipus' },
  payments_amount_from: { es: 'Importe desde', en: 'Amount from', zh: '金额不低于', ca: 'Import des de' },
  payments_amount_to: { es: 'Importe hasta', en: 'Amount up to', zh: '金额不高于', ca: 'Import fins a' },
  payments_earned: {
    es: 'Propinas: %tips% · Comisiones: %commissions%',
    en: 'Tips: %tips% · Commissions: %commissions%',
    zh: '小费：%tips% · 提成：%commissions%',
    ca: 'Propines: %tips% · Comissions: %commissions%',
  },
  payments_nobody_earned: {
    es: 'Nadie ha recibido propinas ni comisiones en este periodo.',
    en: 'Nobody got tips or commissions in this period.',
    zh: '此期间没有人获得小费或提成。',
    ca: 'Ningú ha rebut propines ni comissions en aquest període.',
  },
} satisfies Texts;
