import type { Texts } from '@/foundation/texts/Texts';

/** What the back office says of the displays before the customers. */
export const customerDisplays = {
  customer_display_title: {
    es: 'Pantalla para clientes',
    en: 'Customer display',
    zh: '顾客显示屏',
    ca: 'Pantalla per a clients',
  },
  customer_display_name: { es: 'Nombre', en: 'Name', zh: '名称', ca: 'Nom' },
  customer_display_bind: {
    es: 'Usar en esta caja',
    en: 'Use at this till',
    zh: '在此收银台使用',
    ca: 'Fes servir en aquesta caixa',
  },
  customer_display_bind_text: {
    es: 'Los clientes de este dispositivo pagan en ella',
    en: 'Customers of this device pay there',
    zh: '此设备的顾客在那里付款',
    ca: "Els clients d'aquest dispositiu hi paguen",
  },
  customer_display_connection: { es: 'Conexión', en: 'Connection', zh: '连接', ca: 'Connexió' },
  customer_display_connection_internet: { es: 'Internet', en: 'Internet', zh: '互联网', ca: 'Internet' },
  customer_display_connection_internet_text: {
    es: 'Funciona desde cualquier red',
    en: 'Works from any network',
    zh: '可通过任何网络使用',
    ca: 'Funciona des de qualsevol xarxa',
  },
  customer_display_connection_local_wifi: {
    es: 'Red del local',
    en: 'Network of the shop',
    zh: '店内网络',
    ca: 'Xarxa del local',
  },
  customer_display_connection_local_wifi_text: {
    es: 'Más rápida, e imprime también sin Internet',
    en: 'Faster, and prints without the Internet, too',
    zh: '更快，且无互联网时也可打印',
    ca: 'Més ràpida, i imprimeix també sense Internet',
  },
} satisfies Texts;
