import type { Texts } from '../Texts';

/** What customers owe, and what waits for an invoice. */
export const collections = {
  payments_to_collect_title: { es: 'Por cobrar', en: 'To collect', zh: '待收款', ca: 'Per cobrar' },
  payments_to_collect_seniority: {
    es: 'Facturas por cobrar, por antigüedad',
    en: 'Unpaid invoices, by age',
    zh: '未付发票（按账龄）',
    ca: 'Factures per cobrar, per antiguitat',
  },
  payments_to_collect_current: { es: 'En plazo', en: 'Not due yet', zh: '未到期', ca: 'En termini' },
  payments_to_collect_days: {
    es: '%from%–%to% días',
    en: '%from%–%to% days',
    zh: '%from%–%to% 天',
    ca: '%from%–%to% dies',
  },
  payments_to_collect_longer: {
    es: 'Más de %count% días',
    en: 'Over %count% days',
    zh: '%count% 天以上',
    ca: 'Més de %count% dies',
  },
  payments_to_collect_credit_profiles: {
    es: 'Clientes por condiciones de crédito',
    en: 'Customers by credit terms',
    zh: '按赊账条件统计的客户',
    ca: 'Clients per condicions de crèdit',
  },
  payments_to_collect_credit_profiles_empty: {
    es: 'Aún no compra nadie a crédito.',
    en: 'Nobody buys on credit yet.',
    zh: '还没有客户赊账购买。',
    ca: 'Encara no compra ningú a crèdit.',
  },
  payments_to_collect_uninvoiced: { es: 'Sin facturar', en: 'Not invoiced yet', zh: '尚未开票', ca: 'Sense facturar' },
  payments_to_collect_uninvoiced_empty: {
    es: 'Todo lo vendido a crédito está facturado.',
    en: 'Everything sold on credit is invoiced.',
    zh: '赊账销售均已开票。',
    ca: 'Tot el que s’ha venut a crèdit està facturat.',
  },
  payments_to_collect_uninvoiced_row: {
    es: 'Pedidos a crédito',
    en: 'Orders on credit',
    zh: '赊账订单',
    ca: 'Comandes a crèdit',
  },
  payments_to_collect_pending: { es: 'Quién debe más', en: 'Who owes most', zh: '欠款最多的客户', ca: 'Qui deu més' },
  payments_to_collect_pending_empty: {
    es: 'No hay facturas por cobrar.',
    en: 'All invoices are paid.',
    zh: '没有未付发票。',
    ca: 'No hi ha factures per cobrar.',
  },
  payments_to_collect_pending_row: {
    es: 'Facturas abiertas',
    en: 'Open invoices',
    zh: '未付发票',
    ca: 'Factures obertes',
  },
  payments_to_collect_overdue: { es: 'Vencido', en: 'Overdue', zh: '已逾期', ca: 'Vençut' },
  payments_to_collect_overdue_amount: {
    es: '%amount% vencido',
    en: '%amount% overdue',
    zh: '逾期 %amount%',
    ca: '%amount% vençut',
  },
  payments_to_collect_due_soon: {
    es: 'Vence en 7 días',
    en: 'Due within 7 days',
    zh: '7 天内到期',
    ca: 'Venç en 7 dies',
  },
  payments_to_collect_collected: { es: 'Cobrado', en: 'Collected', zh: '已收款', ca: 'Cobrat' },
  payments_to_collect_this_month: { es: 'este mes', en: 'this month', zh: '本月', ca: 'aquest mes' },
  payments_to_collect_invoice: { es: 'factura', en: 'invoice', zh: '张发票', ca: 'factura' },
  payments_to_collect_invoices: { es: 'facturas', en: 'invoices', zh: '张发票', ca: 'factures' },
  payments_to_collect_order: { es: 'pedido', en: 'order', zh: '个订单', ca: 'comanda' },
  payments_to_collect_orders: { es: 'pedidos', en: 'orders', zh: '个订单', ca: 'comandes' },
  payments_to_collect_invoice_now: { es: 'Facturar ahora', en: 'Invoice now', zh: '立即开票', ca: 'Factura ara' },
  payments_to_collect_invoice_now_confirm: {
    es: '¿Emitir una factura con todos estos pedidos a %name%?',
    en: 'Issue one invoice to %name% for all these orders?',
    zh: '为 %name% 的这些订单开具一张发票吗？',
    ca: 'Vols emetre una factura amb totes aquestes comandes a %name%?',
  },
} satisfies Texts;
