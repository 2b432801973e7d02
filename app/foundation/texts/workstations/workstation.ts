/*
 * Two short labels, for an order's number and for something taken off a task.
 */
import type { Texts } from '@/foundation/texts/Texts';

export const workstation = {
  workstation_status_order_id: { es: 'N.º de pedido', en: 'Order no.', zh: '订单号', ca: 'Núm. de comanda' },
  workstation_task_removed: { es: 'QUITAR', en: 'REMOVE', zh: '取消', ca: 'TREURE' },
} satisfies Texts;
