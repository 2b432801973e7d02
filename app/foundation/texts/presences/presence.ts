import type { Texts } from '../Texts';

/** The shop's public page, as its owner arranges it. */
export const presence = {
  presence_title: { es: 'Página web', en: 'Web page', zh: '店铺网页', ca: 'Pàgina web' },
  presence_subtitle: {
    es: 'Lo que ven tus clientes en internet',
    en: 'What customers find on the web',
    zh: '顾客在网上看到的内容',
    ca: 'El que veuen els teus clients a internet',
  },
  presence_words: {
    es: 'internet enlace código qr redes sociales instagram',
    en: 'internet website link qr code social networks instagram',
    zh: '网站 链接 二维码 社交 网络',
    ca: 'internet enllaç codi qr xarxes socials instagram',
  },
  presence_missing: { es: 'Aún no hay página', en: 'No page yet', zh: '还没有网页', ca: 'Encara no hi ha pàgina' },
  presence_missing_text: {
    es: 'Un responsable del negocio puede crearla.',
    en: 'A manager of the business can begin one.',
    zh: '店铺管理者可以创建。',
    ca: 'Un responsable del negoci la pot crear.',
  },
  presence_address: { es: 'Dirección', en: 'Address', zh: '网址', ca: 'Adreça' },
  presence_share: { es: 'Código y enlace', en: 'Code and link', zh: '二维码和链接', ca: 'Codi i enllaç' },
  presence_print: { es: 'Imprimir el código', en: 'Print the code', zh: '打印二维码', ca: 'Imprimeix el codi' },

  presence_catalog: { es: 'Lo que vendes', en: 'What you sell', zh: '销售内容', ca: 'El que vens' },
  presence_catalog_enabled: {
    es: 'Mostrar el catálogo',
    en: 'Show the catalog',
    zh: '显示商品目录',
    ca: 'Mostra el catàleg',
  },
  presence_catalog_enabled_text: {
    es: 'Con fotos y precios al día',
    en: 'With pictures and today’s prices',
    zh: '包括图片和最新价格',
    ca: 'Amb fotos i preus al dia',
  },
  presence_theme_light: { es: 'Página clara', en: 'Light page', zh: '浅色网页', ca: 'Pàgina clara' },
  presence_theme_dark: { es: 'Página oscura', en: 'Dark page', zh: '深色网页', ca: 'Pàgina fosca' },
  presence_product_delivery: {
    es: 'Llevamos los productos a casa',
    en: 'Products are delivered',
    zh: '商品可外送',
    ca: 'Portem els productes a casa',
  },
  presence_service_delivery: {
    es: 'Servicios en casa del cliente',
    en: 'Services at the customer’s place',
    zh: '提供上门服务',
    ca: 'Serveis a casa del client',
  },

  presence_store: {
    es: 'Cuando los clientes piden desde su móvil',
    en: 'When customers order on their phones',
    zh: '顾客手机下单时',
    ca: 'Quan els clients demanen des del mòbil',
  },
  presence_payments: {
    es: 'Pueden pagar con tarjeta',
    en: 'They can pay by card',
    zh: '可用银行卡付款',
    ca: 'Poden pagar amb targeta',
  },
  presence_payments_merchant: {
    es: 'Elige primero con quién cobras en línea',
    en: 'First choose through whom you take cards online',
    zh: '请先选择线上收款机构',
    ca: 'Tria primer amb qui cobres en línia',
  },
  presence_protection: {
    es: 'Protección por cancelación',
    en: 'Cancellation protection',
    zh: '取消保障',
    ca: 'Protecció per cancel·lació',
  },
  presence_protection_text: {
    es: 'Parte de la cita se paga al confirmarla, y te la quedas si la anulan',
    en: 'A part of each visit is paid once you confirm, and stays with you if they call it off',
    zh: '确认预约时先收取部分费用，顾客取消则不退',
    ca: 'Una part de la cita es paga en confirmar-la, i te la quedes si l’anul·len',
  },
  presence_protection_fixed: { es: 'Importe fijo', en: 'Fixed amount', zh: '固定金额', ca: 'Import fix' },
  presence_protection_rate: { es: 'Porcentaje', en: 'Percentage', zh: '百分比', ca: 'Percentatge' },

  presence_social: { es: 'Redes sociales', en: 'Social networks', zh: '社交网络', ca: 'Xarxes socials' },
  presence_social_empty: {
    es: 'Aún no hay redes sociales',
    en: 'No social networks yet',
    zh: '还没有社交网络',
    ca: 'Encara no hi ha xarxes socials',
  },
  presence_social_facebook: { es: 'Facebook', en: 'Facebook', zh: 'Facebook', ca: 'Facebook' },
  presence_social_instagram: { es: 'Instagram', en: 'Instagram', zh: 'Instagram', ca: 'Instagram' },
  presence_social_x: { es: 'X', en: 'X', zh: 'X', ca: 'X' },
  presence_social_tiktok: { es: 'TikTok', en: 'TikTok', zh: 'TikTok', ca: 'TikTok' },
  presence_social_youtube: { es: 'YouTube', en: 'YouTube', zh: 'YouTube', ca: 'YouTube' },
  presence_social_whatsapp: { es: 'WhatsApp', en: 'WhatsApp', zh: 'WhatsApp', ca: 'WhatsApp' },
  presence_social_number: {
    es: 'WhatsApp: número con prefijo del país',
    en: 'WhatsApp: number with country code',
    zh: 'WhatsApp：含国家代码的号码',
    ca: 'WhatsApp: número amb prefix del país',
  },
  presence_social_wrong: {
    es: 'Escribe el nombre tal como está en la red, o la dirección entera',
    en: 'Write the name as it stands there, or the whole address',
    zh: '请填写该平台上的名称或完整网址',
    ca: 'Escriu el nom tal com hi surt, o l’adreça sencera',
  },

  presence_buttons: { es: 'Botones', en: 'Buttons', zh: '按钮', ca: 'Botons' },
  presence_buttons_empty: {
    es: 'Aún no hay botones',
    en: 'No buttons yet',
    zh: '还没有按钮',
    ca: 'Encara no hi ha botons',
  },
  presence_button_add: { es: 'Nuevo botón', en: 'New button', zh: '新建按钮', ca: 'Botó nou' },
  presence_button_edit: { es: 'Editar botón', en: 'Edit button', zh: '编辑按钮', ca: 'Edita el botó' },
  presence_button_label: { es: 'Texto del botón', en: 'Word on the button', zh: '按钮文字', ca: 'Text del botó' },
  presence_button_url: {
    es: 'Dirección, correo o teléfono',
    en: 'Address, e-mail or phone',
    zh: '网址、邮箱或电话',
    ca: 'Adreça, correu o telèfon',
  },
  presence_button_wrong: {
    es: 'Escribe una dirección web, un correo o un teléfono',
    en: 'Write a web address, an e-mail or a phone number',
    zh: '请填写网址、邮箱或电话号码',
    ca: 'Escriu una adreça web, un correu o un telèfon',
  },

  presence_name: { es: 'Nombre en la dirección', en: 'Name in the address', zh: '网址名称', ca: 'Nom a l’adreça' },
  presence_name_wrong: {
    es: 'Usa al menos tres letras de la A a la Z o cifras',
    en: 'Use at least three letters from A to Z, or digits',
    zh: '请至少使用三个英文字母或数字',
    ca: 'Fes servir almenys tres lletres de la A a la Z o xifres',
  },
  presence_name_taken: {
    es: 'Otro negocio ya usa este nombre. Prueba con otro.',
    en: 'Another shop has this name already. Try another one.',
    zh: '已有其他商家使用此名称，请换一个。',
    ca: 'Un altre negoci ja fa servir aquest nom. Prova’n un altre.',
  },
  presence_name_former: {
    es: 'Los códigos que ya imprimiste seguirán funcionando.',
    en: 'Codes that you have printed go on working.',
    zh: '已打印的二维码仍然有效。',
    ca: 'Els codis que ja has imprès continuaran funcionant.',
  },
} satisfies Texts;
