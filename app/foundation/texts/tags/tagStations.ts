/*
 * Words the screen that decides which station prints what, including what it says before there is
 * a station.
 */
import type { Texts } from '@/foundation/texts/Texts';

/**
 * The empty title describes a working setup, not an error: without stations everything is made in
 * one place. The text below it then gives the reason to add some.
 */
export const tagStations = {
  tags_title: { es: 'Qué se imprime dónde', en: 'What prints where', zh: '打印分配', ca: "Què s'imprimeix on" },
  tags_add: { es: 'Nuevo puesto', en: 'New station', zh: '新建工位', ca: 'Nou lloc' },
  tags_empty_title: {
    es: 'Todo se prepara en un mismo sitio',
    en: 'Everything is made in one place',
    zh: '所有商品在同一处制作',
    ca: 'Tot es prepara en un mateix lloc',
  },
  tags_empty_text: {
    es: 'Crea un puesto para la barra y otro para la cocina, y cada comanda saldrá donde toca.',
    en: 'Make a station for the bar and one for the kitchen, and each ticket comes out where it belongs.',
    zh: '分别建立吧台和厨房工位，每张单据就会打印到对应位置。',
    ca: 'Crea un lloc per a la barra i un altre per a la cuina, i cada comanda sortirà on toca.',
  },
} satisfies Texts;
