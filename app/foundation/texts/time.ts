import type { Texts } from './Texts';

/** The words of durations and of how long ago something was. */
export const time = {
  hour: { es: 'hora', en: 'hour', zh: '小时', ca: 'hora' },
  hours: { es: 'horas', en: 'hours', zh: '小时', ca: 'hores' },
  second: { es: 'segundo', en: 'second', zh: '秒', ca: 'segon' },
  seconds: { es: 'segundos', en: 'seconds', zh: '秒', ca: 'segons' },
  minute: { es: 'minuto', en: 'minute', zh: '分钟', ca: 'minut' },
  minutes: { es: 'minutos', en: 'minutes', zh: '分钟', ca: 'minuts' },
  now: { es: 'ahora', en: 'now', zh: '刚刚', ca: 'ara' },
  today: { es: 'hoy', en: 'today', zh: '今天', ca: 'avui' },
  yesterday: { es: 'ayer', en: 'yesterday', zh: '昨天', ca: 'ahir' },
  second_ago: { es: 'hace %value% segundo', en: '%value% second ago', zh: '%value%秒前', ca: 'fa %value% segon' },
  seconds_ago: { es: 'hace %value% segundos', en: '%value% seconds ago', zh: '%value%秒前', ca: 'fa %value% segons' },
  minute_ago: { es: 'hace %value% minuto', en: '%value% minute ago', zh: '%value%分钟前', ca: 'fa %value% minut' },
  minutes_ago: { es: 'hace %value% minutos', en: '%value% minutes ago', zh: '%value%分钟前', ca: 'fa %value% minuts' },
  hour_ago: { es: 'hace %value% hora', en: '%value% hour ago', zh: '%value%小时前', ca: 'fa %value% hora' },
  hours_ago: { es: 'hace %value% horas', en: '%value% hours ago', zh: '%value%小时前', ca: 'fa %value% hores' },
  day_ago: { es: 'hace %value% día', en: '%value% day ago', zh: '%value%天前', ca: 'fa %value% dia' },
  days_ago: { es: 'hace %value% días', en: '%value% days ago', zh: '%value%天前', ca: 'fa %value% dies' },
  week_ago: { es: 'hace %value% semana', en: '%value% week ago', zh: '%value%周前', ca: 'fa %value% setmana' },
  weeks_ago: { es: 'hace %value% semanas', en: '%value% weeks ago', zh: '%value%周前', ca: 'fa %value% setmanes' },
  month_ago: { es: 'hace %value% mes', en: '%value% month ago', zh: '%value%个月前', ca: 'fa %value% mes' },
  months_ago: { es: 'hace %value% meses', en: '%value% months ago', zh: '%value%个月前', ca: 'fa %value% mesos' },
  year_ago: { es: 'hace %value% año', en: '%value% year ago', zh: '%value%年前', ca: 'fa %value% any' },
  years_ago: { es: 'hace %value% años', en: '%value% years ago', zh: '%value%年前', ca: 'fa %value% anys' },
} satisfies Texts;
