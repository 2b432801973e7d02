import type { Texts } from './Texts';

/** What is said where nothing waits to be brought. */
export const delivery = {
  delivery_empty_title: {
    es: 'No hay entregas',
    en: 'No deliveries',
    zh: '没有配送',
    ca: 'No hi ha lliuraments',
  },
  delivery_empty_text: {
    es: 'Los pedidos para llevar y a domicilio aparecen aquí.',
    en: 'Orders to take out and to deliver stand here.',
    zh: '外带和外送的订单会显示在这里。',
    ca: 'Les comandes per emportar i a domicili surten aquí.',
  },
} satisfies Texts;
