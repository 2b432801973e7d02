/*
 * Supplies the words around a person's notifications: the empty list, clearing and removing, the
 * ways to be reached, and the kinds that can arrive. Each entry carries Spanish, English, Chinese
 * and Catalan side by side, so a change of meaning has to be made four times. The entries hold no
 * marks to fill in and can be shown as they stand.
 */
import type { Texts } from '@/foundation/texts/Texts';

/**
 * The notifications_of_ entries are worded from the reader's side, which keeps similar kinds
 * apart: business_join_request is about people asking to join the team, while
 * business_join_response is about answers to the reader's own requests. The quiet text speaks of
 * this device alone, whereas the push label covers all of the reader's devices. The word for
 * unread is in lower case in Spanish, English and Catalan, unlike the other labels, so it reads
 * badly as a heading.
 */
export const notificationScreens = {
  notifications_empty_title: {
    es: 'Todo al día',
    en: 'You are up to date',
    zh: '暂无新通知',
    ca: 'Tot al dia',
  },
  notifications_empty_subtitle: {
    es: 'Aquí verás tus citas, pedidos y novedades del equipo.',
    en: 'Your appointments, orders and news of the team will be here.',
    zh: '您的预约、订单和团队动态将显示在这里。',
    ca: "Aquí veuràs les teves cites, comandes i novetats de l'equip.",
  },
  notifications_clear: { es: 'Vaciar la lista', en: 'Clear the list', zh: '清空列表', ca: 'Buida la llista' },
  notifications_clear_question: {
    es: '¿Vaciar todas las notificaciones?',
    en: 'Clear all notifications?',
    zh: '清空所有通知？',
    ca: 'Vols buidar totes les notificacions?',
  },
  notifications_remove: { es: 'Quitar', en: 'Remove', zh: '移除', ca: 'Treu' },
  notifications_new: { es: 'sin leer', en: 'unread', zh: '未读', ca: 'sense llegir' },
  notifications_settings: {
    es: 'Ajustes de notificaciones',
    en: 'Notification settings',
    zh: '通知设置',
    ca: 'Ajustos de notificacions',
  },
  notifications_push: {
    es: 'En mis dispositivos',
    en: 'On my devices',
    zh: '在我的设备上',
    ca: 'Als meus dispositius',
  },
  notifications_email: { es: 'Por correo', en: 'By e-mail', zh: '通过电子邮件', ca: 'Per correu' },
  notifications_sms: { es: 'Por SMS', en: 'By text message', zh: '通过短信', ca: 'Per SMS' },
  notifications_quiet: { es: 'No molestar', en: 'Do not disturb', zh: '勿扰', ca: 'No molesteu' },
  notifications_quiet_text: {
    es: 'Este dispositivo no te avisa.',
    en: 'This device does not alert you.',
    zh: '此设备不会提醒您。',
    ca: "Aquest dispositiu no t'avisa.",
  },
  notifications_of_chat: { es: 'Mensajes', en: 'Messages', zh: '消息', ca: 'Missatges' },
  notifications_of_appointment: { es: 'Mis citas', en: 'My appointments', zh: '我的预约', ca: 'Les meves cites' },
  notifications_of_order: {
    es: 'Pedidos de clientes',
    en: 'Orders of customers',
    zh: '客户订单',
    ca: 'Comandes de clients',
  },
  notifications_of_business_join_request: {
    es: 'Solicitudes para el equipo',
    en: 'Requests to join the team',
    zh: '加入团队的申请',
    ca: "Sol·licituds per a l'equip",
  },
  notifications_of_business_join_response: {
    es: 'Respuestas a mis solicitudes',
    en: 'Answers to my requests',
    zh: '对我的申请的答复',
    ca: 'Respostes a les meves sol·licituds',
  },
  notifications_of_business_user_update: { es: 'Mi rol', en: 'My role', zh: '我的角色', ca: 'El meu rol' },
  notifications_of_business_user_remove: {
    es: 'Salida de un equipo',
    en: 'Leaving a team',
    zh: '离开团队',
    ca: "Sortida d'un equip",
  },
  notifications_of_etax_sequence_alert: {
    es: 'Números de comprobante',
    en: 'Tax receipt numbers',
    zh: '税务收据号码',
    ca: 'Números de comprovant',
  },
} satisfies Texts;
