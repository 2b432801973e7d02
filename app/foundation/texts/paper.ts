import type { Texts } from './Texts';

/** On invoices and offers as customers get them. */
export const paper = {
  paper_issued: { es: 'Fecha', en: 'Issued', zh: '日期', ca: 'Data' },
  paper_from: { es: 'De', en: 'From', zh: '开具方', ca: 'De' },
  paper_to: { es: 'Para', en: 'Billed to', zh: '客户', ca: 'Per a' },
  paper_tax_id: { es: 'NIF', en: 'Tax ID', zh: '税号', ca: 'NIF' },
  paper_description: { es: 'Concepto', en: 'Description', zh: '项目', ca: 'Concepte' },
  paper_quantity: { es: 'Cantidad', en: 'Quantity', zh: '数量', ca: 'Quantitat' },
  paper_price: { es: 'Precio', en: 'Price', zh: '单价', ca: 'Preu' },
  paper_tax_base: { es: 'de %amount%', en: 'on %amount%', zh: '基数 %amount%', ca: 'de %amount%' },
  paper_pay: { es: 'Cómo pagar', en: 'How to pay', zh: '付款方式', ca: 'Com pagar' },
  paper_holder: { es: 'Titular', en: 'Transfer to', zh: '收款人', ca: 'Titular' },
  paper_bank: { es: 'Banco', en: 'Bank', zh: '银行', ca: 'Banc' },
  paper_account: { es: 'Cuenta', en: 'Account', zh: '账号', ca: 'Compte' },
  paper_due: { es: 'A pagar', en: 'Amount due', zh: '应付金额', ca: 'A pagar' },
  paper_paid: { es: 'Pagado', en: 'Paid', zh: '已付', ca: 'Pagat' },
  paper_page: {
    es: 'Página %place% de %count%',
    en: 'Page %place% of %count%',
    zh: '第 %place% 页，共 %count% 页',
    ca: 'Pàgina %place% de %count%',
  },
} satisfies Texts;
