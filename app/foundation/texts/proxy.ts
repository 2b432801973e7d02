import type { Texts } from './Texts';

/** Of a device that prints for others. */
export const proxy = {
  proxy_title: {
    es: 'Imprimir para otros',
    en: 'Print for others',
    zh: '为其他设备打印',
    ca: 'Imprimeix per a altres',
  },
  proxy_text: {
    es: 'Con este nombre lo elige tu equipo',
    en: 'Your team chooses it by this name',
    zh: '团队通过此名称选择设备',
    ca: 'El teu equip el tria amb aquest nom',
  },
  proxy_name: { es: 'Nombre del dispositivo', en: 'Name of the device', zh: '设备名称', ca: 'Nom del dispositiu' },
  proxy_start: { es: 'Empezar a imprimir', en: 'Start printing', zh: '开始打印', ca: 'Comença a imprimir' },
} satisfies Texts;
