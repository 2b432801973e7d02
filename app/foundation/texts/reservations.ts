import type { Texts } from './Texts';

export const reservations = {
  reservations_error_not_found: {
    es: 'Esta reserva o espacio ya no existe.',
    en: 'This reservation or space no longer exists.',
    zh: '该预订或场地已不存在。',
    ca: 'Aquesta reserva o espai ja no existeix.',
  },
} satisfies Texts;
