/*
 * Words for the status of a reservation, and one error shared by events and tickets. The Spanish
 * and Catalan statuses are feminine, to agree with reserva, so they do not suit a masculine noun.
 */
import type { Texts } from './Texts';

export const events = {
  events_error_not_found: {
    es: 'Este evento o entrada ya no existe.',
    en: 'This event or ticket no longer exists.',
    zh: '该活动或门票已不存在。',
    ca: 'Aquest esdeveniment o entrada ja no existeix.',
  },
  events_reservation_status_pending: { es: 'Pendiente', en: 'Pending', zh: '待确认', ca: 'Pendent' },
  events_reservation_status_confirmed: { es: 'Confirmada', en: 'Confirmed', zh: '已确认', ca: 'Confirmada' },
  events_reservation_status_cancelled: { es: 'Cancelada', en: 'Canceled', zh: '已取消', ca: 'Cancel·lada' },
  events_reservation_status_expired: { es: 'Caducada', en: 'Expired', zh: '已过期', ca: 'Caducada' },
} satisfies Texts;
