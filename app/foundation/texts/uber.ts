/*
 * Words the work with Uber Eats: how soon an order is ready, why one is denied, how the store gets
 * connected and how the menu is sent. Connecting has three outcomes to tell apart: still waiting,
 * no answer in time, and a refusal. The text for no answer promises that the store will appear
 * once Uber Eats replies, so a late reply still has to count. The menu's success text says only
 * that the menu was received, not that customers can see it.
 */
import type { Texts } from './Texts';

/**
 * One hour has its own key because the plural would read "1 hours"; "min" serves any number. In
 * `uber_eats_ready_time_hr_min`, `%hours%` has to arrive with its unit, while `%minutes%` is a
 * bare number: "1 hour" and 20 give "1 hour 20 min", and "1小时" and 20 give "1小时20分钟". A bare 1
 * would turn the Chinese into "120分钟", two hours instead of eighty minutes. Among the reasons,
 * `unknown` says that the reason is not known, `other` that it is a different one.
 */
export const uber = {
  uber_eats_ready_time_now: { es: 'Listo ya', en: 'Ready now', zh: '已备好', ca: 'Ja està a punt' },
  uber_eats_ready_time_min: { es: '%value% min', en: '%value% min', zh: '%value%分钟', ca: '%value% min' },
  uber_eats_ready_time_one_hour: { es: '1 hora', en: '1 hour', zh: '1小时', ca: '1 hora' },
  uber_eats_ready_time_hours: { es: '%value% horas', en: '%value% hours', zh: '%value%小时', ca: '%value% hores' },
  uber_eats_ready_time_hr_min: {
    es: '%hours% y %minutes% min',
    en: '%hours% %minutes% min',
    zh: '%hours%%minutes%分钟',
    ca: '%hours% i %minutes% min',
  },
  uber_eats_deny_reason_item_issue: {
    es: 'Falta un artículo',
    en: 'An item is not available',
    zh: '商品缺货',
    ca: 'Falta un article',
  },
  uber_eats_deny_reason_kitchen_closed: {
    es: 'La cocina está cerrada',
    en: 'The kitchen is closed',
    zh: '厨房已关闭',
    ca: 'La cuina és tancada',
  },
  uber_eats_deny_reason_customer_called_to_cancel: {
    es: 'El cliente llamó para cancelar',
    en: 'The customer called to cancel',
    zh: '顾客来电取消',
    ca: 'El client ha trucat per cancel·lar',
  },
  uber_eats_deny_reason_restaurant_too_busy: {
    es: 'Demasiado trabajo ahora',
    en: 'Too busy right now',
    zh: '店内太忙',
    ca: 'Massa feina ara mateix',
  },
  uber_eats_deny_reason_order_validation: {
    es: 'El pedido tiene un error',
    en: 'The order has a mistake',
    zh: '订单有误',
    ca: 'La comanda té un error',
  },
  uber_eats_deny_reason_store_closed: {
    es: 'El local está cerrado',
    en: 'The store is closed',
    zh: '店铺已打烊',
    ca: 'El local és tancat',
  },
  uber_eats_deny_reason_technical_failure: {
    es: 'Fallo técnico',
    en: 'Technical problem',
    zh: '技术故障',
    ca: 'Problema tècnic',
  },
  uber_eats_deny_reason_pos_not_ready: {
    es: 'El punto de venta no está listo',
    en: 'The point of sale is not ready',
    zh: '收银系统未就绪',
    ca: 'El punt de venda no està a punt',
  },
  uber_eats_deny_reason_pos_offline: {
    es: 'El punto de venta no tiene conexión',
    en: 'The point of sale is offline',
    zh: '收银系统离线',
    ca: 'El punt de venda no té connexió',
  },
  uber_eats_deny_reason_capacity: {
    es: 'No damos abasto',
    en: 'No capacity left',
    zh: '已超出接单能力',
    ca: "No donem l'abast",
  },
  uber_eats_deny_reason_address: {
    es: 'Problema con la dirección',
    en: 'Problem with the address',
    zh: '地址有问题',
    ca: "Problema amb l'adreça",
  },
  uber_eats_deny_reason_special_instructions: {
    es: 'No podemos cumplir las instrucciones',
    en: 'We cannot follow the instructions',
    zh: '无法满足备注要求',
    ca: 'No podem complir les instruccions',
  },
  uber_eats_deny_reason_pricing: {
    es: 'El precio no es correcto',
    en: 'The price is wrong',
    zh: '价格有误',
    ca: 'El preu no és correcte',
  },
  uber_eats_deny_reason_unknown: {
    es: 'Motivo desconocido',
    en: 'Unknown reason',
    zh: '原因不明',
    ca: 'Motiu desconegut',
  },
  uber_eats_deny_reason_other: { es: 'Otro motivo', en: 'Another reason', zh: '其他原因', ca: 'Un altre motiu' },

  // Connecting the store
  uber_eats_sync: { es: 'Conectar Uber Eats', en: 'Connect Uber Eats', zh: '连接 Uber Eats', ca: 'Connecta Uber Eats' },
  uber_eats_waiting: {
    es: 'Esperando a Uber Eats',
    en: 'Waiting for Uber Eats',
    zh: '正在等待 Uber Eats',
    ca: 'Esperant Uber Eats',
  },
  uber_eats_waiting_text: {
    es: 'Permite allí que tu tienda reciba sus pedidos.',
    en: 'Allow your store to get its orders there.',
    zh: '请在该页面允许您的门店接收订单。',
    ca: 'Permet allà que la teva botiga rebi les seves comandes.',
  },
  uber_eats_waiting_timeout_title: {
    es: 'Uber Eats no ha respondido',
    en: 'Uber Eats has not answered',
    zh: 'Uber Eats 没有响应',
    ca: 'Uber Eats no ha respost',
  },
  uber_eats_waiting_timeout_text: {
    es: 'Si ya lo has permitido, la tienda aparecerá aquí en cuanto conteste.',
    en: 'If you have allowed it, the store shows here as soon as it does.',
    zh: '如果您已允许，门店会在响应后显示在此处。',
    ca: 'Si ja ho has permès, la botiga apareixerà aquí així que contesti.',
  },
  uber_eats_error_title: {
    es: 'No se ha podido conectar',
    en: 'It could not be connected',
    zh: '无法连接',
    ca: 'No s’ha pogut connectar',
  },
  uber_eats_error_text: {
    es: 'Uber Eats lo ha rechazado.',
    en: 'Uber Eats has refused.',
    zh: 'Uber Eats 已拒绝。',
    ca: 'Uber Eats ho ha rebutjat.',
  },

  // Its menu
  uber_eats_push_menu_button: {
    es: 'Enviar a Uber Eats',
    en: 'Send to Uber Eats',
    zh: '发送到 Uber Eats',
    ca: 'Envia a Uber Eats',
  },
  uber_eats_push_menu_success: {
    es: 'Uber Eats ha recibido la carta',
    en: 'Uber Eats has received the menu',
    zh: 'Uber Eats 已收到菜单',
    ca: 'Uber Eats ha rebut la carta',
  },
} satisfies Texts;
