/*
 * Holds the wording for reservations in Spanish, English, Chinese and Catalan, under the keys
 * `es`, `en`, `zh` and `ca`. The entries cover how a booking was made, the state it is in, and the
 * fallbacks for a missing booking or a missing name. It is plain data with no logic: code picks an
 * entry by its key and then a language.
 */
import type { Texts } from './Texts';

/**
 * `satisfies` checks the entries against `Texts` but keeps the exact keys in the inferred type, so
 * a misspelled key fails at compile time; an annotation would give the constant the type `Texts`
 * itself. The key `reservations_status_cancelled` has a double l although its English text reads
 * "Canceled", and the appointment table spells its key `service_canceled`.
 */
export const reservations = {
  reservations_error_not_found: {
    es: 'Esta reserva o espacio ya no existe.',
    en: 'This reservation or space no longer exists.',
    zh: '该预订或场地已不存在。',
    ca: 'Aquesta reserva o espai ja no existeix.',
  },
  reservations_untitled: { es: 'Sin nombre', en: 'No name', zh: '未留姓名', ca: 'Sense nom' },
  reservations_space: { es: 'Espacio', en: 'Space', zh: '场地', ca: 'Espai' },
  reservations_source_online: { es: 'Por internet', en: 'Online', zh: '网上预订', ca: 'Per internet' },
  reservations_source_phone: { es: 'Por teléfono', en: 'By phone', zh: '电话预订', ca: 'Per telèfon' },
  reservations_source_walk_in: { es: 'En el local', en: 'Walk-in', zh: '到店', ca: 'Al local' },
  reservations_source_staff: { es: 'Por el equipo', en: 'By the team', zh: '员工登记', ca: "Per l'equip" },
  reservations_status_pending: { es: 'Pendiente', en: 'Pending', zh: '待确认', ca: 'Pendent' },
  reservations_status_confirmed: { es: 'Confirmada', en: 'Confirmed', zh: '已确认', ca: 'Confirmada' },
  reservations_status_checked_in: { es: 'Ya han llegado', en: 'Arrived', zh: '已到店', ca: 'Ja han arribat' },
  reservations_status_completed: { es: 'Terminada', en: 'Completed', zh: '已完成', ca: 'Acabada' },
  reservations_status_cancelled: { es: 'Cancelada', en: 'Canceled', zh: '已取消', ca: 'Cancel·lada' },
  reservations_status_no_show: { es: 'No se presentaron', en: 'No-show', zh: '未到店', ca: "No s'han presentat" },
  reservations_status_expired: { es: 'Caducada', en: 'Expired', zh: '已过期', ca: 'Caducada' },
} satisfies Texts;
