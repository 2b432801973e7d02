/*
 * Labels for editing opening hours and choosing a time zone, including the message for an empty
 * list of zones.
 */
import type { Texts } from './Texts';

/**
 * The key `schedule_hour` stands for a time of day, as the English text shows.
 */
export const schedule = {
  schedule_copy: { es: 'Copiar el horario', en: 'Copy the hours', zh: '复制时间', ca: "Copiar l'horari" },
  schedule_hour: { es: 'Hora', en: 'Time', zh: '时间', ca: 'Hora' },
  schedule_timezone: { es: 'Zona horaria', en: 'Time zone', zh: '时区', ca: 'Zona horària' },
  schedule_no_timezones: {
    es: 'No hay zonas horarias para elegir',
    en: 'There are no time zones to choose from',
    zh: '没有可选的时区',
    ca: 'No hi ha zones horàries per triar',
  },
} satisfies Texts;
