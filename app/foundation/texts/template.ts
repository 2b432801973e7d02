import type { Texts } from './Texts';

/** A catalog that begins with what others of the trade sell. */
export const template = {
  template_title: { es: '¿Qué ofreces?', en: 'What do you offer?', zh: '您提供什么？', ca: 'Què ofereixes?' },
  template_language: {
    es: 'Idioma de tu catálogo',
    en: 'Language of your catalog',
    zh: '目录语言',
    ca: 'Idioma del teu catàleg',
  },
  template_english: { es: 'Inglés', en: 'English', zh: '英语', ca: 'Anglès' },
  template_spanish: { es: 'Español', en: 'Spanish', zh: '西班牙语', ca: 'Castellà' },
  template_all: { es: 'Todo', en: 'All', zh: '全选', ca: 'Tot' },
  template_none: { es: 'Nada', en: 'None', zh: '全不选', ca: 'Res' },
  template_service_required: {
    es: 'Elige al menos uno',
    en: 'Choose at least one',
    zh: '请至少选择一项',
    ca: "Tria'n almenys un",
  },
  template_price_title: { es: 'Tus precios', en: 'Your prices', zh: '您的价格', ca: 'Els teus preus' },
  template_price_base: {
    es: '¿Cuánto cuesta "%name%"?',
    en: 'What does "%name%" cost?',
    zh: '“%name%”多少钱？',
    ca: 'Quant costa "%name%"?',
  },
  template_price_text: {
    es: 'Los demás precios salen de este. Cambia los que quieras.',
    en: 'The other prices follow from it. Change any you like.',
    zh: '其他价格会据此推算，您可随意修改。',
    ca: 'Els altres preus surten d’aquest. Canvia els que vulguis.',
  },
  template_price: { es: 'Precio', en: 'Price', zh: '价格', ca: 'Preu' },
  template_price_missing: {
    es: 'Falta el precio de "%name%"',
    en: 'The price of "%name%" is missing',
    zh: '缺少“%name%”的价格',
    ca: 'Falta el preu de "%name%"',
  },
  template_configurations: { es: 'Último detalle', en: 'One last thing', zh: '最后一步', ca: 'Un últim detall' },
  template_item_service_allowed_local: { es: 'En tu local', en: 'At your place', zh: '到店服务', ca: 'Al teu local' },
  template_item_service_allowed_local_text: {
    es: 'El cliente viene a ti.',
    en: 'Customers come to you.',
    zh: '顾客到您的店里。',
    ca: 'El client ve a tu.',
  },
  template_item_service_allowed_onsite: {
    es: 'A domicilio',
    en: "At the customer's",
    zh: '上门服务',
    ca: 'A domicili',
  },
  template_item_service_allowed_onsite_text: {
    es: 'Vas tú a su dirección.',
    en: 'You go to their address.',
    zh: '您前往顾客的地址。',
    ca: 'Vas tu a la seva adreça.',
  },
  template_item_service_allowed_taxes: { es: 'Con impuestos', en: 'Taxed', zh: '应税', ca: 'Amb impostos' },
  template_item_service_allowed_taxes_text: {
    es: 'Se aplican los de tu negocio.',
    en: 'Those of your business apply.',
    zh: '按您店铺的税率计算。',
    ca: "S'hi apliquen els del teu negoci.",
  },
  template_item_service_allowed_update: {
    es: 'Cada profesional pone su precio',
    en: 'Everybody sets her own price',
    zh: '每位服务人员可自定价格',
    ca: 'Cada professional hi posa preu',
  },
  template_item_service_allowed_update_text: {
    es: 'Y cuánto tarda.',
    en: 'And how long it takes.',
    zh: '以及所需时间。',
    ca: 'I quant hi triga.',
  },
  template_generate: { es: 'Crear catálogo', en: 'Make my catalog', zh: '生成目录', ca: 'Crea el catàleg' },
  template_done: { es: 'Ya puedes vender', en: 'You can sell now', zh: '可以开始销售了', ca: 'Ja pots vendre' },
} satisfies Texts;
