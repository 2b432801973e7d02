import type { Texts } from './Texts';

/** Terms under which customers buy now and pay by invoice. */
export const credit = {
  credit_profiles_title: { es: 'Venta a crédito', en: 'Credit terms', zh: '赊账条件', ca: 'Venda a crèdit' },
  credit_profiles_subtitle: {
    es: 'Quién paga más tarde, hasta cuánto y en qué plazo',
    en: 'Who may pay later, up to how much, and when',
    zh: '哪些客户可以后付款、额度和期限',
    ca: 'Qui paga més tard, fins a quant i en quin termini',
  },
  credit_profiles_words: {
    es: 'fiado fiar deudas factura mensual empresas flotas',
    en: 'on account tab debts monthly invoice companies fleets',
    zh: '赊账 欠款 每月开票 公司 车队',
    ca: 'fiat fiar deutes factura mensual empreses flotes',
  },
  credit_profiles_empty_title: {
    es: 'Vende ahora y cobra después',
    en: 'Sell now, collect later',
    zh: '先销售，后收款',
    ca: 'Ven ara i cobra després',
  },
  credit_profiles_empty_text: {
    es: 'Crea unas condiciones y elígelas en los clientes que pagan por factura.',
    en: 'Add terms, and choose them for the customers who pay by invoice.',
    zh: '添加条件，并为凭发票付款的客户选择。',
    ca: 'Crea unes condicions i tria-les als clients que paguen per factura.',
  },
  credit_profiles_add: { es: 'Añadir condiciones', en: 'Add terms', zh: '添加条件', ca: 'Afegeix condicions' },
  credit_profiles_edit: { es: 'Condiciones', en: 'Terms', zh: '赊账条件', ca: 'Condicions' },
  credit_profiles_name: { es: 'Nombre', en: 'Name', zh: '名称', ca: 'Nom' },
  credit_profiles_limit: {
    es: 'Límite por cliente',
    en: 'Limit for each customer',
    zh: '每位客户的额度',
    ca: 'Límit per client',
  },
  credit_profiles_no_limit: { es: 'Sin límite', en: 'No limit', zh: '无额度限制', ca: 'Sense límit' },
  credit_profiles_due: {
    es: 'Plazo de pago',
    en: 'Invoices are due after',
    zh: '发票付款期限',
    ca: 'Termini de pagament',
  },
  credit_profiles_days: { es: '%count% días', en: '%count% days', zh: '%count% 天', ca: '%count% dies' },
  credit_profiles_invoices: { es: 'Facturas', en: 'Invoices', zh: '发票', ca: 'Factures' },
  credit_profiles_period: { es: 'Se factura', en: 'Invoices are made', zh: '开票周期', ca: 'Es factura' },
  credit_profiles_monthly: { es: 'Cada mes', en: 'Every month', zh: '每月', ca: 'Cada mes' },
  credit_profiles_yearly: { es: 'Cada año', en: 'Every year', zh: '每年', ca: 'Cada any' },
  credit_profiles_period_end: {
    es: 'Este periodo acaba el',
    en: 'This period ends on',
    zh: '本期结束日期',
    ca: 'Aquest període acaba el',
  },
  credit_profiles_on_demand: {
    es: 'Solo cuando yo lo pida',
    en: 'Only when I ask for it',
    zh: '仅在我要求时开票',
    ca: 'Només quan ho demani',
  },
  credit_profiles_on_demand_text: {
    es: 'Los pedidos esperan en «Por cobrar» hasta que los factures.',
    en: 'Orders wait under “To collect” until you invoice them.',
    zh: '订单会在“待收款”中等待，直到您开票。',
    ca: 'Les comandes esperen a «Per cobrar» fins que les facturis.',
  },
  credit_profiles_for: {
    es: 'Crédito para %name%',
    en: 'Credit for %name%',
    zh: '给 %name% 赊账',
    ca: 'Crèdit per a %name%',
  },
  credit_profiles_left: {
    es: 'A este cliente le quedan %amount% de crédito.',
    en: 'This customer has %amount% of credit left.',
    zh: '该客户剩余赊账额度为 %amount%。',
    ca: 'A aquest client li queden %amount% de crèdit.',
  },
  credit_profiles_active: { es: 'En uso', en: 'In use', zh: '使用中', ca: 'En ús' },
  credit_profiles_active_text: {
    es: 'Sin esto nadie compra a crédito con estas condiciones.',
    en: 'Switched off, nobody buys on credit with these terms.',
    zh: '关闭后，任何人都不能按此条件赊账。',
    ca: 'Sense això ningú no compra a crèdit amb aquestes condicions.',
  },
  credit_profiles_inactive: { es: 'Sin uso', en: 'Off', zh: '已停用', ca: 'Sense ús' },
} satisfies Texts;
