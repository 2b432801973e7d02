import type { Texts } from '@/foundation/texts/Texts';

/** The accounts at card processors through which a business takes cards. */
export const merchants = {
  merchant_title: { es: 'Cuentas de cobro', en: 'Processing accounts', zh: '刷卡收款账户', ca: 'Comptes de cobrament' },
  merchant_subtitle: {
    es: 'Con qué procesador cobras las tarjetas',
    en: 'Which processor takes your cards',
    zh: '您使用的刷卡处理商',
    ca: 'Amb quin processador cobres les targetes',
  },
  merchant_words: {
    es: 'procesador, banco, stripe, MID',
    en: 'processor, merchant, stripe, MID',
    zh: '处理商 商户 stripe',
    ca: 'processador, banc, stripe, MID',
  },
  merchant_empty: {
    es: 'Aún no cobras con tarjeta',
    en: 'You take no cards yet',
    zh: '尚未开通刷卡收款',
    ca: 'Encara no cobres amb targeta',
  },
  merchant_empty_text: {
    es: 'Elige un procesador de tarjetas, y su cuenta aparece aquí.',
    en: 'Choose a card processor, and its account appears here.',
    zh: '选择刷卡处理商后，账户会显示在这里。',
    ca: 'Tria un processador de targetes, i el seu compte apareix aquí.',
  },
  merchant_add: { es: 'Nueva cuenta', en: 'New account', zh: '新建账户', ca: 'Compte nou' },
  merchant_information: { es: 'Cuenta', en: 'Account', zh: '账户', ca: 'Compte' },
  merchant_mid: {
    es: 'N.º de comercio (MID)',
    en: 'Merchant no. (MID)',
    zh: '商户号 (MID)',
    ca: 'Núm. de comerç (MID)',
  },
  merchant_processor: { es: 'Procesador', en: 'Processor', zh: '处理商', ca: 'Processador' },
  merchant_description: { es: 'Descripción', en: 'Description', zh: '说明', ca: 'Descripció' },
  bank_evidence_title: {
    es: 'Tu cuenta bancaria',
    en: 'Your bank account',
    zh: '您的银行账户',
    ca: 'El teu compte bancari',
  },
  bank_evidence_business_title: {
    es: 'Cuenta bancaria del negocio',
    en: 'Bank account of the business',
    zh: '商家银行账户',
    ca: 'Compte bancari del negoci',
  },

  // The account at Stripe
  merchant_stripe: { es: 'Cuenta de Stripe', en: 'Stripe account', zh: 'Stripe 账户', ca: 'Compte de Stripe' },
  merchant_stripe_asks: {
    es: 'Lo que Stripe necesita saber',
    en: 'What Stripe needs to know',
    zh: 'Stripe 需要的信息',
    ca: 'El que Stripe ha de saber',
  },
  merchant_stripe_person: { es: 'Tus datos', en: 'About you', zh: '个人信息', ca: 'Les teves dades' },
  merchant_stripe_business: { es: 'El negocio', en: 'The business', zh: '商家信息', ca: 'El negoci' },
  merchant_stripe_owners: { es: 'Propietarios', en: 'Its owners', zh: '所有者', ca: 'Propietaris' },
  merchant_stripe_more: {
    es: 'Stripe pregunta algo más',
    en: 'Stripe asks for something more',
    zh: 'Stripe 需要更多信息',
    ca: 'Stripe pregunta alguna cosa més',
  },
  merchant_stripe_country: { es: 'País', en: 'Country', zh: '国家', ca: 'País' },
  merchant_stripe_open: { es: 'Abrir la cuenta', en: 'Open the account', zh: '开通账户', ca: 'Obre el compte' },
  merchant_stripe_agreement: {
    es: 'Con esta cuenta aceptas el acuerdo de servicios de Stripe y su acuerdo de cuenta conectada.',
    en: "With this account you accept Stripe's services agreement and its connected account agreement.",
    zh: '开通账户即表示您接受 Stripe 服务协议和关联账户协议。',
    ca: "Amb aquest compte acceptes l'acord de serveis de Stripe i el seu acord de compte connectat.",
  },
  merchant_stripe_terms: { es: 'Lo que aceptas', en: 'What you accept', zh: '您需接受的条款', ca: 'El que acceptes' },
  merchant_stripe_services: {
    es: 'Acuerdo de servicios',
    en: 'Services agreement',
    zh: '服务协议',
    ca: 'Acord de serveis',
  },
  merchant_stripe_connected: {
    es: 'Acuerdo de cuenta conectada',
    en: 'Connected account agreement',
    zh: '关联账户协议',
    ca: 'Acord de compte connectat',
  },
  merchant_stripe_accept: { es: 'Acepto', en: 'I accept', zh: '接受', ca: 'Accepto' },
  merchant_not_connected: {
    es: 'El procesador no está conectado aquí: no se ha abierto ninguna cuenta.',
    en: 'The processor is not connected here: no account was opened.',
    zh: '此处未连接处理商，未开通任何账户。',
    ca: "El processador no està connectat aquí: no s'ha obert cap compte.",
  },
} satisfies Texts;
