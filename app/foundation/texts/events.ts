import type { Texts } from './Texts';

export const events = {
  events_error_not_found: {
    es: 'Este evento o entrada ya no existe.',
    en: 'This event or ticket no longer exists.',
    zh: '该活动或门票已不存在。',
    ca: 'Aquest esdeveniment o entrada ja no existeix.',
  },
} satisfies Texts;
