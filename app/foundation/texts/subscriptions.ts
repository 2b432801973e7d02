/*
 * Supplies the words for memberships: the state one is in, what has happened to it, how far a
 * recovery request has come, and how often it is paid. The groups are told apart by the prefix of
 * their keys alone. Nothing here chooses a key; that is left to whoever shows the text.
 */
import type { Texts } from './Texts';

/**
 * State and history stay separate even where the English agrees: "Canceled" is "Cancelada" as a
 * state but "Baja" as an event, so merging the two keys would spoil the Spanish and the Catalan.
 * `subscriptions_status_marked_payment` describes a membership that runs until its period is over,
 * unlike one already canceled.
 */
export const subscriptions = {
  subscriptions_title: { es: 'Membresías', en: 'Memberships', zh: '会员', ca: 'Subscripcions' },
  subscriptions_status_progress: { es: 'En proceso', en: 'Processing', zh: '处理中', ca: 'En procés' },
  subscriptions_status_active: { es: 'Activa', en: 'Active', zh: '有效', ca: 'Activa' },
  subscriptions_status_canceled: { es: 'Cancelada', en: 'Canceled', zh: '已取消', ca: 'Cancel·lada' },
  subscriptions_status_marked_payment: {
    es: 'Termina con este periodo',
    en: 'Ends with this period',
    zh: '本期结束后终止',
    ca: 'Acaba amb aquest període',
  },
  subscriptions_status_payment_failed: {
    es: 'Pago fallido',
    en: 'Payment failed',
    zh: '付款失败',
    ca: 'Pagament fallit',
  },
  subscriptions_status_pending_payment: {
    es: 'Pendiente de pago',
    en: 'Payment due',
    zh: '待付款',
    ca: 'Pendent de pagament',
  },
  subscriptions_activity_subscribed: { es: 'Alta', en: 'Joined', zh: '加入', ca: 'Alta' },
  subscriptions_activity_used: { es: 'Uso', en: 'Used', zh: '使用', ca: 'Ús' },
  subscriptions_activity_paid: { es: 'Pago', en: 'Paid', zh: '付款', ca: 'Pagament' },
  subscriptions_activity_canceled: { es: 'Baja', en: 'Canceled', zh: '取消', ca: 'Baixa' },
  subscriptions_activity_updated: { es: 'Cambio', en: 'Changed', zh: '变更', ca: 'Canvi' },
  subscriptions_recovery_status_requested: { es: 'Solicitada', en: 'Requested', zh: '已申请', ca: 'Sol·licitada' },
  subscriptions_recovery_status_approved: { es: 'Aprobada', en: 'Approved', zh: '已批准', ca: 'Aprovada' },
  subscriptions_recovery_status_declined: { es: 'Rechazada', en: 'Declined', zh: '已拒绝', ca: 'Rebutjada' },
  subscriptions_frequency_weekly: { es: 'Cada semana', en: 'Every week', zh: '每周', ca: 'Cada setmana' },
  subscriptions_frequency_monthly: { es: 'Cada mes', en: 'Every month', zh: '每月', ca: 'Cada mes' },
  subscriptions_frequency_quarterly: { es: 'Cada trimestre', en: 'Every quarter', zh: '每季度', ca: 'Cada trimestre' },
  subscriptions_frequency_yearly: { es: 'Cada año', en: 'Every year', zh: '每年', ca: 'Cada any' },
} satisfies Texts;
