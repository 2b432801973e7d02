/*
 * Holds the labels for sharing a web page or opening it in the browser, and the refusal of an
 * address that is none.
 */
import type { Texts } from './Texts';

export const web = {
  web_share: { es: 'Compartir', en: 'Share', zh: '分享', ca: 'Comparteix' },
  web_open: { es: 'Abrir en el navegador', en: 'Open in the browser', zh: '在浏览器中打开', ca: 'Obre al navegador' },
  web_refused: {
    es: 'Esta dirección no es una página web.',
    en: 'This address is not a web page.',
    zh: '此地址不是网页。',
    ca: 'Aquesta adreça no és una pàgina web.',
  },
} satisfies Texts;
