import type { Texts } from './Texts';

/** The copies that a device keeps, so that it works without a network. */
export const sync = {
  sync_title: {
    es: 'Clientes en este dispositivo',
    en: 'Customers on this device',
    zh: '本设备上的顾客',
    ca: 'Clients en aquest dispositiu',
  },
  sync_subtitle: {
    es: 'Disponibles también sin conexión',
    en: 'At hand without a connection, too',
    zh: '离线时也可使用',
    ca: 'Disponibles també sense connexió',
  },
  sync_short: { es: 'Clientes', en: 'Customers', zh: '顾客', ca: 'Clients' },
  sync_kept: { es: 'Guardados aquí', en: 'Kept here', zh: '已保存', ca: 'Desats aquí' },
  sync_arriving: {
    es: 'Todavía se están cargando los clientes',
    en: 'Customers are still arriving',
    zh: '顾客资料仍在加载',
    ca: "Encara s'estan carregant els clients",
  },
  sync_waiting: { es: 'Cambios sin enviar', en: 'Changes not sent yet', zh: '待发送的更改', ca: 'Canvis sense enviar' },
  sync_again: { es: 'Volver a cargar', en: 'Load again', zh: '重新加载', ca: 'Torna a carregar' },
} satisfies Texts;
