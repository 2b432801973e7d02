import type { Texts } from '../Texts';

/** The few words that a public page says by itself. */
export const presencePage = {
  presence_page_delivery: { es: 'A domicilio', en: 'Delivery', zh: '外送', ca: 'A domicili' },
  presence_page_visits: { es: 'Vamos a tu casa', en: 'We come to you', zh: '上门服务', ca: 'Venim a casa teva' },
  presence_page_all: {
    es: 'Ver los %count% de %name%',
    en: 'All %count% of %name%',
    zh: '查看%name%全部 %count% 项',
    ca: 'Veure els %count% de %name%',
  },
  presence_page_back: { es: 'Ver todo', en: 'See everything', zh: '查看全部', ca: 'Veure-ho tot' },
  presence_page_missing: {
    es: 'Aquí no hay ninguna tienda',
    en: 'There is no shop at this address',
    zh: '此地址没有店铺',
    ca: 'Aquí no hi ha cap botiga',
  },
} satisfies Texts;
