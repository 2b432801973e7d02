import type { Texts } from './Texts';

/** What customers have to their credit, and what has moved it. */
export const balances = {
  balances_title: { es: 'Saldos', en: 'Balances', zh: '余额', ca: 'Saldos' },
  balances_empty_title: {
    es: 'Nadie tiene saldo todavía',
    en: 'Nobody has a balance yet',
    zh: '暂无余额',
    ca: 'Encara ningú no té saldo',
  },
  balances_empty_text: {
    es: 'Aquí verás tarjetas regalo, cupones y puntos de tus clientes.',
    en: 'Gift cards, coupons and points of your customers appear here.',
    zh: '顾客的礼品卡、优惠券和积分会显示在此处。',
    ca: 'Aquí veuràs targetes regal, cupons i punts dels teus clients.',
  },
  balances_movements: { es: 'Movimientos', en: 'Movements', zh: '变动记录', ca: 'Moviments' },
  balances_movements_empty: {
    es: 'Aún no hay movimientos',
    en: 'No movements yet',
    zh: '暂无变动',
    ca: 'Encara no hi ha moviments',
  },
  balances_movements_empty_text: {
    es: 'Cada pago y cada devolución aparece aquí.',
    en: 'Each payment and each refund appears here.',
    zh: '每笔付款和退款都会显示在此处。',
    ca: 'Cada pagament i cada devolució apareix aquí.',
  },
  balances_order: { es: 'Pedido %id%', en: 'Order %id%', zh: '订单 %id%', ca: 'Comanda %id%' },
  balances_order_back: {
    es: 'Devolución del pedido %id%',
    en: 'Refund of order %id%',
    zh: '订单 %id% 退款',
    ca: 'Devolució de la comanda %id%',
  },
  balances_sold: {
    es: 'Vendida en el pedido %id%',
    en: 'Sold with order %id%',
    zh: '随订单 %id% 售出',
    ca: 'Venuda a la comanda %id%',
  },
  balances_issued: { es: 'Emitida', en: 'Issued', zh: '已发行', ca: 'Emesa' },
  balances_spent: { es: 'Gastado', en: 'Spent', zh: '已使用', ca: 'Gastat' },
} satisfies Texts;
