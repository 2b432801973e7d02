import type { Texts } from './Texts';

/** What somebody of the team has done and earned. */
export const earnings = {
  earnings_title: { es: 'Resultados', en: 'Results', zh: '业绩', ca: 'Resultats' },
  earnings_subtitle: {
    es: 'Citas atendidas, propinas y comisiones',
    en: 'Appointments, tips and commissions',
    zh: '服务、小费和提成',
    ca: 'Cites ateses, propines i comissions',
  },
  earnings_earned: { es: 'Su parte', en: 'Personal share', zh: '个人所得', ca: 'La seva part' },
  earnings_total: { es: 'En total', en: 'In total', zh: '合计', ca: 'En total' },
  earnings_commissions: { es: 'Comisiones', en: 'Commissions', zh: '提成', ca: 'Comissions' },
  earnings_per_order: { es: 'Por pedido', en: 'Per order', zh: '每单平均', ca: 'Per comanda' },
  earnings_work: { es: 'Ha hecho', en: 'Work done', zh: '工作量', ca: 'Ha fet' },
  earnings_orders: { es: 'Pedidos', en: 'Orders', zh: '订单', ca: 'Comandes' },
  earnings_services: { es: 'Citas', en: 'Appointments', zh: '预约', ca: 'Cites' },
  earnings_services_value: { es: 'Valor de las citas', en: 'Worth of them', zh: '预约金额', ca: 'Valor de les cites' },
  earnings_commissioned: { es: 'Con comisión', en: 'With commission', zh: '有提成', ca: 'Amb comissió' },
  earnings_shares: {
    es: 'Propinas y comisiones',
    en: 'Tips and commissions',
    zh: '小费和提成',
    ca: 'Propines i comissions',
  },
  earnings_commission: { es: 'Comisión', en: 'Commission', zh: '提成', ca: 'Comissió' },
  earnings_sale: { es: 'Venta', en: 'Sale', zh: '销售', ca: 'Venda' },
  earnings_payments: { es: 'Sus cobros', en: 'Payments', zh: '相关收款', ca: 'Els seus cobraments' },
  earnings_print: { es: 'Imprimir resumen', en: 'Print summary', zh: '打印汇总', ca: 'Imprimeix el resum' },
  earnings_house: {
    es: 'Propinas para todo el equipo',
    en: 'Tips for the whole team',
    zh: '给整个团队的小费',
    ca: "Propines per a tot l'equip",
  },
  earnings_house_none: {
    es: 'Sin propinas para todo el equipo en estos días',
    en: 'No tips for the whole team on these days',
    zh: '这些日子没有给整个团队的小费',
    ca: "Sense propines per a tot l'equip aquests dies",
  },
} satisfies Texts;
