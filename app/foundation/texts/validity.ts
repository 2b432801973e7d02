import type { Texts } from './Texts';

/** When a menu or a discount holds. */
export const validity = {
  validity_scheduled: {
    es: 'Solo a ciertas horas o días',
    en: 'Only at some hours or on some days',
    zh: '仅限特定时段或日期',
    ca: 'Només a certes hores o dies',
  },
  validity_hours: { es: 'Horas', en: 'Hours', zh: '时间', ca: 'Hores' },
  validity_days: { es: 'Días', en: 'Days', zh: '星期', ca: 'Dies' },
  validity_period: {
    es: 'Solo entre estas fechas',
    en: 'Only between these dates',
    zh: '仅在此日期内',
    ca: 'Només entre aquestes dates',
  },
  validity_start: { es: 'Primer día', en: 'First day', zh: '开始日期', ca: 'Primer dia' },
  validity_end: { es: 'Último día', en: 'Last day', zh: '结束日期', ca: 'Últim dia' },
  validity_period_wrong: {
    es: 'El último día es anterior al primero.',
    en: 'The last day comes before the first.',
    zh: '结束日期早于开始日期。',
    ca: "L'últim dia és anterior al primer.",
  },
  validity_every_day: { es: 'Cada día', en: 'Every day', zh: '每天', ca: 'Cada dia' },
  validity_always: { es: 'Siempre', en: 'Always', zh: '始终有效', ca: 'Sempre' },
  validity_all_day: { es: 'Todo el día', en: 'All day', zh: '全天', ca: 'Tot el dia' },
  validity_no_start: { es: 'Ya vale', en: 'In force already', zh: '已生效', ca: 'Ja val' },
  validity_no_end: { es: 'Sin fecha final', en: 'No end', zh: '无结束日期', ca: 'Sense data final' },
} satisfies Texts;
