/*
 * Holds the heading of the notifications in four languages.
 */
import type { Texts } from './Texts';

export const notifications = {
  notifications_title: { es: 'Notificaciones', en: 'Notifications', zh: '通知', ca: 'Notificacions' },
} satisfies Texts;
