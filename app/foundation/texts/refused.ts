import type { Texts } from './Texts';

/** That sales are registered with a tax office, and what it has not taken as it was. */
export const refused = {
  refused_registration: {
    es: 'Registro en Hacienda',
    en: 'Register with the tax office',
    zh: '税务登记',
    ca: 'Registre a Hisenda',
  },
  refused_registration_subtitle: {
    es: 'Cada venta, con su código VeriFactu',
    en: 'Each sale with its VeriFactu code',
    zh: '每笔销售附 VeriFactu 二维码',
    ca: 'Cada venda, amb el seu codi VeriFactu',
  },
  refused_registration_words: {
    es: 'VeriFactu AEAT certificado NIF impuestos recibo ticket factura',
    en: 'VeriFactu AEAT certificate NIF taxes receipt invoice',
    zh: 'VeriFactu AEAT 证书 税 小票 发票',
    ca: 'VeriFactu AEAT certificat NIF impostos rebut tiquet factura',
  },
  refused_title: { es: 'Rechazos de Hacienda', en: 'Refused for taxes', zh: '税务退回', ca: "Rebutjos d'Hisenda" },
  refused_subtitle: {
    es: 'Ventas que hay que corregir',
    en: 'Sales that have to be put right',
    zh: '需要更正的销售',
    ca: 'Vendes que cal corregir',
  },
  refused_words: {
    es: 'VeriFactu AEAT subsanar rechazado',
    en: 'VeriFactu AEAT correct rejected',
    zh: 'VeriFactu AEAT 更正 被拒',
    ca: 'VeriFactu AEAT esmenar rebutjat',
  },
  refused_empty: { es: 'Todo en orden', en: 'All in order', zh: '一切正常', ca: 'Tot en ordre' },
  refused_empty_text: {
    es: 'Hacienda no ha rechazado ninguna venta.',
    en: 'The tax office has refused no sale.',
    zh: '税务机关没有退回任何销售。',
    ca: 'Hisenda no ha rebutjat cap venda.',
  },
  refused_unregistered: {
    es: 'Tus ventas aún no se registran',
    en: 'Your sales are not registered yet',
    zh: '您的销售尚未登记',
    ca: 'Les teves vendes encara no es registren',
  },
  refused_unregistered_text: {
    es: 'Hacienda no recibe nada de este negocio hasta que lo des de alta.',
    en: 'The tax office hears nothing of this business until you register it.',
    zh: '登记之前，税务机关收不到此商家的任何销售。',
    ca: "Hisenda no rep res d'aquest negoci fins que el donis d'alta.",
  },
} satisfies Texts;
