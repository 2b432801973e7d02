/*
 * Names the periods that figures can cover, plus a label for the total volume, in four languages.
 */
import type { Texts } from './Texts';

/**
 * `stats_all` reads "This year", so it fits a range that ends with the current year, not one
 * without limits.
 */
export const stats = {
  stats_today: { es: 'Hoy', en: 'Today', zh: '今天', ca: 'Avui' },
  stats_week: { es: 'Esta semana', en: 'This week', zh: '本周', ca: 'Aquesta setmana' },
  stats_month: { es: 'Este mes', en: 'This month', zh: '本月', ca: 'Aquest mes' },
  stats_next_week: { es: 'Próxima semana', en: 'Next week', zh: '下周', ca: 'Setmana vinent' },
  stats_next_month: { es: 'Próximo mes', en: 'Next month', zh: '下个月', ca: 'Mes vinent' },
  stats_all: { es: 'Este año', en: 'This year', zh: '今年', ca: 'Enguany' },
  stats_volume: { es: 'Volumen total', en: 'Total volume', zh: '总量', ca: 'Volum total' },
} satisfies Texts;
