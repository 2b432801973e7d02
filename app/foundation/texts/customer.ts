/*
 * Gathers the wording about customers from several places: the step that asks for an account
 * before an appointment, the notification shown while a customer display is on, the warning about
 * a possible duplicate, and the payment modes of a display. The duplicate warning is put together
 * from several entries, while the others stand on their own.
 */
import type { Texts } from './Texts';

/**
 * customer_duplicated_alert_body takes %field% from one of the customer_duplicated_field_ entries,
 * which are worded to fit inside a sentence. With the email entry and a customer without a name,
 * English reads “There is already a customer with the same email: somebody without a name.”
 * Spanish and Catalan put the field in brackets, so no article has to agree with its gender. The
 * two “anyway” labels differ because one creates a customer and the other saves one. The ticker of
 * the notification repeats its title in all four languages, so both change together.
 */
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
  customer_duplicated_alert_title: {
    es: 'Puede que este cliente ya exista',
    en: 'This customer may already exist',
    zh: '该顾客可能已存在',
    ca: 'Potser aquest client ja existeix',
  },
  customer_duplicated_alert_body: {
    es: 'Ya hay un cliente con el mismo dato (%field%): %name%.',
    en: 'There is already a customer with the same %field%: %name%.',
    zh: '已有%field%相同的顾客：%name%。',
    ca: 'Ja hi ha un client amb la mateixa dada (%field%): %name%.',
  },
  customer_duplicated_field_tax_id: { es: 'NIF', en: 'tax ID', zh: '税号', ca: 'NIF' },
  customer_duplicated_field_email: { es: 'correo', en: 'email', zh: '邮箱', ca: 'correu' },
  customer_duplicated_field_phone: { es: 'teléfono', en: 'phone number', zh: '电话号码', ca: 'telèfon' },
  customer_duplicated_unknown_customer: {
    es: 'alguien sin nombre',
    en: 'somebody without a name',
    zh: '未留姓名的顾客',
    ca: 'algú sense nom',
  },
  customer_duplicated_create_anyway: {
    es: 'Crear igualmente',
    en: 'Create anyway',
    zh: '仍然创建',
    ca: 'Crea igualment',
  },
  customer_duplicated_save_anyway: {
    es: 'Guardar igualmente',
    en: 'Save anyway',
    zh: '仍然保存',
    ca: 'Desa igualment',
  },
  customer_display_mode_normal: { es: 'Normal', en: 'Normal', zh: '普通', ca: 'Normal' },
  customer_display_mode_instant_card: {
    es: 'Tarjeta al instante',
    en: 'Instant card payment',
    zh: '即时刷卡',
    ca: "Targeta a l'instant",
  },
} satisfies Texts;
