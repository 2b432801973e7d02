/*
 * Names the periods to choose from for insights. All time has a second wording that describes its
 * span in words, from the first day until today, where no start date is given.
 */
import type { Texts } from './Texts';

export const ops = {
  ops_insights_period: { es: 'Periodo', en: 'Period', zh: '时段', ca: 'Període' },
  ops_insights_period_last_month: { es: 'Mes pasado', en: 'Last month', zh: '上个月', ca: 'Mes passat' },
  ops_insights_period_lifetime: { es: 'Desde siempre', en: 'All time', zh: '全部时间', ca: 'Des de sempre' },
  ops_insights_period_lifetime_range: {
    es: 'Desde el primer día hasta hoy',
    en: 'From the first day until today',
    zh: '从第一天到今天',
    ca: 'Des del primer dia fins avui',
  },
  ops_insights_period_custom: { es: 'Otras fechas', en: 'Other dates', zh: '自选日期', ca: 'Altres dates' },
} satisfies Texts;
