import type { Texts } from './Texts';

/** What a customer reads at a kiosk from the first touch to the menu. */
export const kioskVisit = {
  kiosk_touch: { es: 'Toca para pedir', en: 'Touch to order', zh: '点触屏幕开始点单', ca: 'Toca per demanar' },
  kiosk_closed: {
    es: 'Ahora mismo no se puede pedir aquí',
    en: 'You can’t order here right now',
    zh: '此处暂时无法点单',
    ca: 'Ara mateix no es pot demanar aquí',
  },
  kiosk_closed_text: {
    es: 'Pide en el mostrador, por favor.',
    en: 'Please order at the counter.',
    zh: '请到柜台点单。',
    ca: 'Demana al taulell, si us plau.',
  },
  kiosk_settings: { es: 'Ajustes', en: 'Settings', zh: '设置', ca: 'Configuració' },
} satisfies Texts;
