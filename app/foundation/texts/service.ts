/*
 * Describes appointments in two layers: the state one is in, such as scheduled or delayed, and the
 * reason that state was reached, such as an absent customer or a booked time that has passed. Two
 * questions complete it, one about running into the next appointment and one about discarding a
 * sale. The actions that move an appointment along are worded in `serviceSteps`, so lists that
 * need just the states do without them.
 */
import type { Texts } from './Texts';

/**
 * Reasons carry the prefix `service_status_reason_`, states just `service_`, so `service_delayed`
 * says what is the case and `service_status_reason_time_passed_delayed` says why. The passing of
 * the booked time has three wordings: a neutral one, one for a cancellation and one for a delay.
 * Grammatical gender differs on purpose of agreement: the Spanish state is "Cancelado", while the
 * reason says "Cancelada" to match "cita". `service_when_cancel_order` speaks of the sale, not of
 * the appointment; that question is `service_cancel_question` in `serviceSteps`.
 */
export const service = {
  service_status_reason_killed: {
    es: 'El sistema terminó la cita',
    en: 'The system ended the appointment',
    zh: '系统已结束此预约',
    ca: 'El sistema ha acabat la cita',
  },
  service_status_reason_customer_absent: {
    es: 'El cliente no se presentó',
    en: 'The customer did not come',
    zh: '客户未到场',
    ca: 'El client no es va presentar',
  },
  service_status_reason_professional_busy: {
    es: 'El profesional estaba ocupado',
    en: 'The professional was busy',
    zh: '专业人员正忙',
    ca: 'El professional estava ocupat',
  },
  service_status_reason_professional_action: {
    es: 'Cambio hecho por el profesional',
    en: 'Changed by the professional',
    zh: '由专业人员更改',
    ca: 'Canvi fet pel professional',
  },
  service_status_reason_customer_action: {
    es: 'Cambio hecho por el cliente',
    en: 'Changed by the customer',
    zh: '由客户更改',
    ca: 'Canvi fet pel client',
  },
  service_status_reason_time_passed: {
    es: 'Pasó la hora reservada',
    en: 'The booked time has passed',
    zh: '预约时间已过',
    ca: "Ha passat l'hora reservada",
  },
  service_status_reason_time_passed_canceled: {
    es: 'Cancelada porque pasó la hora reservada',
    en: 'Canceled because the booked time has passed',
    zh: '预约时间已过，已取消',
    ca: "Cancel·lada perquè ha passat l'hora reservada",
  },
  service_status_reason_time_passed_delayed: {
    es: 'Con retraso: pasó la hora reservada',
    en: 'Delayed: the booked time has passed',
    zh: '已延误：预约时间已过',
    ca: "Amb retard: ha passat l'hora reservada",
  },
  service_requested: { es: 'Solicitado', en: 'Requested', zh: '已申请', ca: 'Sol·licitat' },
  service_progress: { es: 'En curso', en: 'In progress', zh: '进行中', ca: 'En curs' },
  service_completed: { es: 'Completado', en: 'Completed', zh: '已完成', ca: 'Completat' },
  service_canceled: { es: 'Cancelado', en: 'Canceled', zh: '已取消', ca: 'Cancel·lat' },
  service_pending_payment: { es: 'Pendiente de pago', en: 'Awaiting payment', zh: '待付款', ca: 'Pendent de pagament' },
  service_scheduled: { es: 'Programado', en: 'Scheduled', zh: '已预约', ca: 'Programat' },
  service_waiting: { es: 'En espera', en: 'Waiting', zh: '等候中', ca: 'En espera' },
  service_driving: { es: 'En camino', en: 'On the way', zh: '在路上', ca: 'De camí' },
  service_delayed: { es: 'Con retraso', en: 'Delayed', zh: '延迟', ca: 'Amb retard' },
  service_absent: { es: 'No se presentó', en: 'Did not show up', zh: '未到', ca: "No s'ha presentat" },
  service_additional_overlap: {
    es: 'Este servicio se alargaría hasta la próxima cita. ¿Añadirlo de todos modos?',
    en: 'With this service the appointment would run into the next one. Go on anyway?',
    zh: '加上此服务后会与下一个预约重叠。仍要继续吗？',
    ca: "Amb aquest servei la cita s'allargaria fins a la següent. Vols continuar igualment?",
  },
  service_when_cancel_order: {
    es: '¿Descartar esta venta?',
    en: 'Discard this sale?',
    zh: '放弃这笔销售？',
    ca: 'Vols descartar aquesta venda?',
  },
} satisfies Texts;
