import type { Texts } from '@/foundation/texts/Texts';

/** What a role can allow, or keep from somebody, by the number that the server knows it under. */
export const permissionNames = {
  permissions_1: { es: 'Editar el catálogo', en: 'Edit the catalog', zh: '编辑商品目录', ca: 'Edita el catàleg' },
  permissions_2: {
    es: 'Ocultar los datos de los clientes',
    en: "Hide customers' details",
    zh: '隐藏顾客资料',
    ca: 'Amaga les dades dels clients',
  },
  permissions_3: { es: 'Ocultar las cifras', en: 'Hide the figures', zh: '隐藏营业数据', ca: 'Amaga les xifres' },
  permissions_4: {
    es: 'Cancelar pedidos y devolver dinero',
    en: 'Cancel orders and refund payments',
    zh: '取消订单和退款',
    ca: 'Cancel·la comandes i torna diners',
  },
  permissions_5: { es: 'Reabrir pedidos', en: 'Reopen orders', zh: '重新打开订单', ca: 'Reobre comandes' },
  permissions_6: {
    es: 'Ver los pedidos de todos',
    en: "See everybody's orders",
    zh: '查看所有人的订单',
    ca: 'Veu les comandes de tothom',
  },
  permissions_7: {
    es: 'Ver y llevar las citas de todos',
    en: "See and manage everybody's appointments",
    zh: '查看并处理所有人的预约',
    ca: 'Veu i porta les cites de tothom',
  },
  permissions_8: {
    es: 'Hablar con los clientes',
    en: 'Chat with customers',
    zh: '与顾客聊天',
    ca: 'Parla amb els clients',
  },
  permissions_9: {
    es: 'Configurar dispositivos',
    en: 'Set up devices',
    zh: '设置设备',
    ca: 'Configura dispositius',
  },
  permissions_10: {
    es: 'Abrir el cajón sin venta',
    en: 'Open the drawer without a sale',
    zh: '无销售时打开钱箱',
    ca: 'Obre el calaix sense venda',
  },
} satisfies Texts;
