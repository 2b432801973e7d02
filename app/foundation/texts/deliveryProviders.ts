import type { Texts } from './Texts';

/** Platforms that sell for the business and bring its food. */
export const deliveryProviders = {
  external_provider_title: {
    es: 'Plataformas de reparto',
    en: 'Delivery platforms',
    zh: '外卖平台',
    ca: 'Plataformes de repartiment',
  },
  external_provider_subtitle: { es: 'Uber Eats', en: 'Uber Eats', zh: 'Uber Eats', ca: 'Uber Eats' },
  external_provider_words: {
    es: 'reparto domicilio uber',
    en: 'delivery uber takeaway',
    zh: '外卖 配送',
    ca: 'repartiment domicili uber',
  },
  external_provider_empty: {
    es: 'Ninguna plataforma conectada',
    en: 'No platform is connected',
    zh: '尚未连接任何平台',
    ca: 'Cap plataforma connectada',
  },
  external_provider_empty_text: {
    es: 'Una vez conectada, sus pedidos llegan a tu cocina como los demás.',
    en: 'Once one is, its orders reach your kitchen like all others.',
    zh: '连接后，平台订单会像其他订单一样传到厨房。',
    ca: 'Un cop connectada, les seves comandes arriben a la cuina com les altres.',
  },
  external_provider_connect: { es: 'Conectar', en: 'Connect', zh: '连接', ca: 'Connecta' },
  external_provider_store_id: { es: 'Tienda', en: 'Store', zh: '门店', ca: 'Botiga' },
  external_provider_disconnect: { es: 'Desconectar', en: 'Disconnect', zh: '断开连接', ca: 'Desconnecta' },
  external_provider_disconnect_confirmation: {
    es: '¿Desconectar esta plataforma?',
    en: 'Disconnect this platform?',
    zh: '断开与此平台的连接？',
    ca: 'Vols desconnectar aquesta plataforma?',
  },
  external_provider_connected: {
    es: 'Ya está conectada',
    en: 'It is connected',
    zh: '已连接',
    ca: 'Ja està connectada',
  },
  external_provider_menu: { es: 'Preparar una carta', en: 'Prepare a menu', zh: '准备菜单', ca: 'Prepara una carta' },
  external_provider_no_access: {
    es: 'Este servidor no tiene acceso a Uber Eats. No se ha conectado nada.',
    en: 'This cloud has no access to Uber Eats. Nothing was connected.',
    zh: '此服务器无法访问 Uber Eats，未进行任何连接。',
    ca: 'Aquest servidor no té accés a Uber Eats. No s’ha connectat res.',
  },
} satisfies Texts;
