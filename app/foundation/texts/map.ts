/*
 * Labels for a map: moving closer or farther, showing everything, and following something to its
 * destination.
 */
import type { Texts } from './Texts';

/**
 * `satisfies` checks the entries against Texts but keeps the exact keys in the type, so a
 * misspelled key is caught where it is used; a plain annotation would leave only what Texts itself
 * says.
 */
export const map = {
  map_nearer: { es: 'Acercar', en: 'Zoom in', zh: '放大', ca: 'Apropa' },
  map_farther: { es: 'Alejar', en: 'Zoom out', zh: '缩小', ca: 'Allunya' },
  map_whole: { es: 'Ver todo', en: 'Show everything', zh: '显示全部', ca: 'Mostra-ho tot' },
  map_destination: { es: 'Destino', en: 'Destination', zh: '目的地', ca: 'Destinació' },
  map_on_the_way: { es: 'En camino', en: 'On the way', zh: '在路上', ca: 'De camí' },
  map_directions: { es: 'Cómo llegar', en: 'Directions', zh: '导航', ca: 'Com arribar-hi' },
} satisfies Texts;
