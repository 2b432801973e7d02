import type { Texts } from '@/foundation/texts/Texts';

/** Apart from `shift`, of which every header needs two texts. */
export const shiftRecords = {
  shift_mine: { es: 'Mi turno', en: 'My shift', zh: '我的班次', ca: 'El meu torn' },
  shift_start: { es: 'Empezar turno', en: 'Start shift', zh: '开始班次', ca: 'Comença el torn' },
  shift_ask_open: {
    es: '¿Empezar tu turno ahora?',
    en: 'Start your shift now?',
    zh: '现在开始您的班次吗？',
    ca: 'Vols començar el teu torn ara?',
  },
  shift_ask_close: {
    es: '¿Cerrar tu turno ahora?',
    en: 'End your shift now?',
    zh: '现在结束您的班次吗？',
    ca: 'Vols tancar el teu torn ara?',
  },
  shift_status_none: { es: 'Sin empezar', en: 'Not started', zh: '未开始', ca: 'Sense començar' },
  shift_status_open: { es: 'En curso', en: 'In progress', zh: '进行中', ca: 'En curs' },
  shift_status_closed: { es: 'Terminado', en: 'Ended', zh: '已结束', ca: 'Acabat' },
  shift_status_absent: { es: 'Ausente', en: 'Absent', zh: '缺勤', ca: 'Absent' },
  shift_result_absent: { es: 'No vino', en: 'Did not come', zh: '缺勤', ca: 'No ha vingut' },
  shift_result_extraordinary: { es: 'Turno extra', en: 'Extra shift', zh: '额外班次', ca: 'Torn extra' },
  shift_result_missing_time: { es: 'Faltan horas', en: 'Hours missing', zh: '工时不足', ca: 'Falten hores' },
  shift_result_normal: { es: 'Turno completo', en: 'Full shift', zh: '正常出勤', ca: 'Torn complet' },
  shift_since: { es: 'Desde las {time}', en: 'Since {time}', zh: '开始于 {time}', ca: 'Des de les {time}' },
} satisfies Texts;
