import type { Texts } from './Texts';

/** What somebody who works alone has in place of a business. */
export const independent = {
  independent_brand: { es: 'Tu marca', en: 'Your brand', zh: '您的品牌', ca: 'La teva marca' },
  independent_brand_subtitle: {
    es: 'El nombre que ven tus clientes',
    en: 'The name your customers see',
    zh: '顾客看到的名称',
    ca: 'El nom que veuen els teus clients',
  },
  independent_brand_words: {
    es: 'nombre logotipo dirección',
    en: 'name logo address',
    zh: '名称 标志 地址',
    ca: 'nom logotip adreça',
  },
  independent_name: { es: 'Nombre de la marca', en: 'Brand name', zh: '品牌名称', ca: 'Nom de la marca' },
  independent_logo: { es: 'Logotipo', en: 'Logo', zh: '标志', ca: 'Logotip' },
  independent_phone: {
    es: 'Teléfono para clientes',
    en: 'Phone for customers',
    zh: '客服电话',
    ca: 'Telèfon per a clients',
  },
  independent_address: { es: 'Dirección', en: 'Address', zh: '地址', ca: 'Adreça' },

  independent_onsite: {
    es: 'Servicio a domicilio',
    en: 'Visits to customers',
    zh: '上门服务',
    ca: 'Servei a domicili',
  },
  independent_onsite_subtitle: {
    es: 'Lo que cobras por desplazarte',
    en: 'What you charge for the trip',
    zh: '上门费用',
    ca: 'El que cobres per desplaçar-te',
  },
  independent_onsite_words: {
    es: 'domicilio desplazamiento kilómetros',
    en: 'on-site travel kilometers',
    zh: '上门 路程 公里',
    ca: 'domicili desplaçament quilòmetres',
  },
  independent_onsite_base: { es: 'Por cada visita', en: 'For each visit', zh: '每次上门', ca: 'Per cada visita' },
  independent_onsite_distance: {
    es: 'Por kilómetro en línea recta',
    en: 'Per kilometer in a straight line',
    zh: '每公里（直线距离）',
    ca: 'Per quilòmetre en línia recta',
  },
  /** On the customer's bill. */
  independent_onsite_line: { es: 'Desplazamiento', en: 'Trip to you', zh: '上门费', ca: 'Desplaçament' },

  independent_tax: { es: 'Datos fiscales', en: 'Tax details', zh: '税务信息', ca: 'Dades fiscals' },
  independent_tax_subtitle: {
    es: 'Lo que dicen tus recibos',
    en: 'What your receipts say',
    zh: '收据上的信息',
    ca: 'El que diuen els teus rebuts',
  },
  independent_tax_words: {
    es: 'nif impuestos recibo',
    en: 'tax number receipt',
    zh: '税号 收据',
    ca: 'nif impostos rebut',
  },
  independent_tax_name: { es: 'Nombre fiscal', en: 'Name on tax documents', zh: '税务名称', ca: 'Nom fiscal' },
} satisfies Texts;
