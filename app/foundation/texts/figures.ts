import type { Texts } from './Texts';

/** How the business does. */
export const figures = {
  figures_title: { es: 'Estadísticas', en: 'Statistics', zh: '统计', ca: 'Estadístiques' },
  figures_today: { es: 'Hoy', en: 'Today', zh: '今天', ca: 'Avui' },
  figures_yesterday: { es: 'Ayer: %amount%', en: 'Yesterday: %amount%', zh: '昨天：%amount%', ca: 'Ahir: %amount%' },
  figures_week: { es: 'Esta semana', en: 'This week', zh: '本周', ca: 'Aquesta setmana' },
  figures_last_week: {
    es: 'La anterior: %amount%',
    en: 'Last week: %amount%',
    zh: '上周：%amount%',
    ca: "L'anterior: %amount%",
  },
  figures_month: { es: 'Este mes', en: 'This month', zh: '本月', ca: 'Aquest mes' },
  figures_last_month: {
    es: 'El anterior: %amount%',
    en: 'Last month: %amount%',
    zh: '上月：%amount%',
    ca: "L'anterior: %amount%",
  },
  /** At the same time in the month before. */
  figures_month_ago: {
    es: 'Hace un mes: %value%',
    en: 'A month ago: %value%',
    zh: '上月同期：%value%',
    ca: 'Fa un mes: %value%',
  },
  figures_year: { es: 'Este año', en: 'This year', zh: '今年', ca: 'Enguany' },
  figures_last_year: {
    es: 'El anterior: %amount%',
    en: 'Last year: %amount%',
    zh: '去年：%amount%',
    ca: "L'anterior: %amount%",
  },
  figures_taken: { es: 'Ingresos', en: 'Earned', zh: '净收入', ca: 'Ingressos' },
  figures_all_places: { es: 'Todo', en: 'All', zh: '全部', ca: 'Tot' },
  figures_items: { es: 'Lo más vendido', en: 'Best sellers', zh: '畅销商品', ca: 'El més venut' },
  figures_team: {
    es: 'Propinas y comisiones',
    en: 'Tips and commissions',
    zh: '小费和提成',
    ca: 'Propines i comissions',
  },
  figures_nothing: {
    es: 'Nada vendido en este periodo',
    en: 'Nothing sold in this period',
    zh: '此时段没有销售',
    ca: 'Res venut en aquest període',
  },
} satisfies Texts;
