import type { Texts } from './Texts';

export const customer = {
  customer_title: { es: 'Clientes', en: 'Customers', zh: '顾客', ca: 'Clients' },
  customer_decision_title: {
    es: 'Primero, una cuenta',
    en: 'First, an account',
    zh: '先创建账户',
    ca: 'Primer, un compte',
  },
  customer_decision_text: {
    es: 'Así el negocio sabe quién viene y tú encuentras tus citas en cualquier teléfono.',
    en: 'It tells the business who is coming, and shows you your appointments on any phone.',
    zh: '商家会知道您要来，您也能在任何手机上查看预约。',
    ca: 'Així el negoci sap qui ve i tu trobes les teves cites en qualsevol telèfon.',
  },
  customer_signup_action: { es: 'Crear cuenta', en: 'Create account', zh: '创建账户', ca: 'Crea el compte' },
  customer_display_keepalive_notification_title: {
    es: 'Pantalla de cliente activa',
    en: 'Customer display is on',
    zh: '顾客显示屏已开启',
    ca: 'Pantalla de client activa',
  },
  customer_display_keepalive_notification_text: {
    es: 'Lista para mostrar pedidos y cobrar.',
    en: 'Ready to show orders and take payments.',
    zh: '可以显示订单和收款。',
    ca: 'A punt per mostrar comandes i cobrar.',
  },
  customer_display_keepalive_notification_ticker: {
    es: 'Pantalla de cliente activa',
    en: 'Customer display is on',
    zh: '顾客显示屏已开启',
    ca: 'Pantalla de client activa',
  },
  customer_display_keepalive_notification_channel: {
    es: 'Pantalla de cliente',
    en: 'Customer display',
    zh: '顾客显示屏',
    ca: 'Pantalla de client',
  },
  customer_add: { es: 'Añadir cliente', en: 'Add a customer', zh: '添加顾客', ca: 'Afegeix un client' },
  customer_loyalty_card: { es: 'Tarjeta de fidelidad', en: 'Loyalty card', zh: '会员卡', ca: 'Targeta de fidelitat' },
} satisfies Texts;
