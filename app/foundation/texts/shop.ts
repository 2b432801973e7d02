/*
 * Offers a new shop the choice of setting up what it sells now or leaving it for later.
 */
import type { Texts } from './Texts';

/**
 * The question and its explanation go with two answers, `shop_decision_create` and
 * `shop_decision_decline`. The explanation mentions a ready-made list, prices and two minutes, so
 * it has to change if the setup does.
 */
export const shop = {
  shop_decision_title: { es: 'Tu tienda', en: 'Your shop', zh: '您的店铺', ca: 'La teva botiga' },
  shop_decision_setup: {
    es: '¿Preparamos lo que vendes?',
    en: 'Set up what you sell?',
    zh: '现在设置销售内容？',
    ca: 'Preparem el que vens?',
  },
  shop_decision_setup_text: {
    es: 'Elige de una lista hecha para tu oficio, con sus precios. Son dos minutos.',
    en: 'Choose from a list made for your trade, with prices. It takes two minutes.',
    zh: '从适合您行业的清单中选择并定价，只需两分钟。',
    ca: 'Tria d’una llista feta per al teu ofici, amb els preus. Són dos minuts.',
  },
  shop_decision_create: {
    es: 'Elegir lo que vendo',
    en: 'Choose what I sell',
    zh: '选择销售内容',
    ca: 'Tria el que venc',
  },
  shop_decision_decline: { es: 'Ahora no', en: 'Not now', zh: '以后再说', ca: 'Ara no' },
} satisfies Texts;
