import type { Texts } from './Texts';

/** How a business wants its appointments to go. */
export const appointment = {
  appointment_settings: { es: 'Citas', en: 'Appointments', zh: '预约', ca: 'Cites' },
  appointment_settings_text: {
    es: 'Cómo se muestran, se piden y se terminan',
    en: 'How they are shown, asked for and finished',
    zh: '预约的显示、申请与完成方式',
    ca: "Com es mostren, es demanen i s'acaben",
  },
  appointment_calendar: { es: 'Agenda', en: 'Calendar', zh: '日历', ca: 'Agenda' },
  appointment_initial_monday: {
    es: 'La semana empieza en lunes',
    en: 'Weeks start on Monday',
    zh: '每周从周一开始',
    ca: 'La setmana comença en dilluns',
  },
  appointment_delay: {
    es: 'Arrastrar los retrasos',
    en: 'Carry delays on',
    zh: '顺延延误',
    ca: 'Arrossega els retards',
  },
  appointment_delay_text: {
    es: 'Si una cita se retrasa, las siguientes del mismo profesional se muestran más tarde.',
    en: 'When an appointment runs late, the next ones of the same professional are shown later.',
    zh: '某个预约延误时，同一服务人员之后的预约会相应推后显示。',
    ca: 'Si una cita es retarda, les següents del mateix professional es mostren més tard.',
  },
  appointment_hide: {
    es: 'Trabajamos sin citas',
    en: 'We work without appointments',
    zh: '不使用预约',
    ca: 'Treballem sense cites',
  },
  appointment_hide_text: {
    es: 'Oculta la agenda y todo lo que lleva a ella.',
    en: 'Hides the calendar and every way to it.',
    zh: '隐藏日历及其所有入口。',
    ca: "Amaga l'agenda i tot el que hi porta.",
  },
  appointment_end: { es: 'Al terminar', en: 'When finished', zh: '完成时', ca: 'En acabar' },
  appointment_close_order: {
    es: 'Cerrar el pedido con la última cita',
    en: 'Close the order with its last appointment',
    zh: '最后一个预约完成时关闭订单',
    ca: "Tanca la comanda amb l'última cita",
  },
  appointment_survey: {
    es: 'Pedir la opinión del cliente',
    en: 'Ask the customer for an opinion',
    zh: '请顾客评价',
    ca: "Demana l'opinió del client",
  },
  appointment_outside: { es: 'Otros calendarios', en: 'Other calendars', zh: '其他日历', ca: 'Altres calendaris' },
  appointment_auto_approve: {
    es: 'Aceptar sin preguntar las citas de fuera',
    en: 'Accept appointments from outside without asking',
    zh: '自动接受外部预约',
    ca: 'Accepta sense preguntar les cites de fora',
  },
  appointment_blocks: {
    es: 'Sus eventos ocupan la agenda',
    en: 'Their events take up working time',
    zh: '其事件会占用工作时间',
    ca: "Els seus esdeveniments ocupen l'agenda",
  },
  appointment_blocks_text: {
    es: 'A esas horas nadie puede reservar.',
    en: 'Nobody can book at those hours.',
    zh: '这些时段无法预约。',
    ca: 'En aquestes hores ningú no pot reservar.',
  },
  appointment_customers: { es: 'Quien reserva', en: 'Who books', zh: '预约的顾客', ca: 'Qui reserva' },
  appointment_phone: {
    es: 'Debe dar un teléfono',
    en: 'Must give a phone number',
    zh: '必须提供电话号码',
    ca: 'Ha de donar un telèfon',
  },
  appointment_phone_check: {
    es: 'Debe confirmarlo con un código',
    en: 'Must confirm it with a code',
    zh: '必须用验证码确认',
    ca: "L'ha de confirmar amb un codi",
  },
} satisfies Texts;
