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
  customer_display_order: { es: 'Pedido', en: 'Order', zh: '订单', ca: 'Comanda' },
  customer_display_mirror: {
    es: 'Mostrar el pedido mientras se toma',
    en: 'Show the order while it is taken',
    zh: '点单时显示订单',
    ca: 'Mostra la comanda mentre es pren',
  },
  customer_display_mirror_text: {
    es: 'Si no, el cliente solo ve lo que paga',
    en: 'Otherwise customers only see what they pay',
    zh: '否则顾客只能看到付款金额',
    ca: 'Si no, el client només veu el que paga',
  },
  customer_display_idle_minutes: {
    es: 'Minutos hasta retirar un pedido parado (0: nunca)',
    en: 'Minutes until an idle order goes (0: never)',
    zh: '闲置订单保留分钟数（0：一直保留）',
    ca: 'Minuts fins a retirar una comanda aturada (0: mai)',
  },
  customer_display_mode: { es: 'Pago', en: 'Payment', zh: '付款', ca: 'Pagament' },
  customer_display_mode_normal: {
    es: 'El cliente elige',
    en: 'The customer chooses',
    zh: '由顾客选择',
    ca: 'El client tria',
  },
  customer_display_mode_normal_text: {
    es: 'Ve el importe y decide cómo paga',
    en: 'Customers see the amount and decide how to pay',
    zh: '顾客查看金额并决定付款方式',
    ca: "Veu l'import i decideix com paga",
  },
  customer_display_mode_instant_card: {
    es: 'Directo con tarjeta',
    en: 'Straight to the card',
    zh: '直接刷卡',
    ca: 'Directe amb targeta',
  },
  customer_display_mode_instant_card_text: {
    es: 'La pantalla pide la tarjeta en cuanto recibe el cobro',
    en: 'The display asks for the card as soon as it gets the payment',
    zh: '显示屏收到付款请求后立即要求刷卡',
    ca: 'La pantalla demana la targeta quan rep el cobrament',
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
