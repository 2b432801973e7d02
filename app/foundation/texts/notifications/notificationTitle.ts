/*
 * Keeps the heading for notifications apart from the longer texts.
 */
import type { Texts } from '@/foundation/texts/Texts';

export const notificationTitle = {
  notifications_title: { es: 'Notificaciones', en: 'Notifications', zh: '通知', ca: 'Notificacions' },
} satisfies Texts;
