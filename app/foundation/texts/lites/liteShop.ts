/*
 * Words for the settings of the till and for editing what it sells. The lite_settings_ entries
 * name the rows for products, taxes, printer and card terminal, and the ways to leave or sign out.
 * The lite_products_ entries speak for an empty list, and the lite_product_ entries label the form
 * for one product. An entry ending in _text explains the entry of the same name without that
 * ending, so the two should be changed together.
 */
import type { Texts } from '../Texts';

/**
 * No entry has a placeholder, so each can be shown as it stands. The prefix does not tell which
 * object holds a key: lite_products_empty is here, but lite_products_title is in `lite`. Taxes are
 * worded apart for the settings row and for the product form, which leaves either free to change,
 * and lite_product_no_taxes is for a business that has none to choose from.
 * lite_product_shown_text tells the seller to switch a product off by hand when it runs out, so
 * the wording fits only as long as that switch, and not a stock count, decides what is sold.
 */
export const liteShop = {
  lite_settings_title: { es: 'Ajustes', en: 'Settings', zh: '设置', ca: 'Configuració' },
  lite_settings_shop: { es: 'Lo que vendes', en: 'What you sell', zh: '销售内容', ca: 'El que vens' },
  lite_settings_products_text: {
    es: 'Nombres, precios e impuestos',
    en: 'Names, prices and taxes',
    zh: '名称、价格和税率',
    ca: 'Noms, preus i impostos',
  },
  lite_settings_taxes: { es: 'Impuestos', en: 'Taxes', zh: '税率', ca: 'Impostos' },
  lite_settings_device: { es: 'Este dispositivo', en: 'This device', zh: '此设备', ca: 'Aquest dispositiu' },
  lite_settings_printer: { es: 'Impresora', en: 'Printer', zh: '打印机', ca: 'Impressora' },
  lite_settings_terminal: {
    es: 'Terminal de tarjetas',
    en: 'Card terminal',
    zh: '刷卡终端',
    ca: 'Terminal de targetes',
  },
  lite_settings_leave: {
    es: 'Volver al uso normal',
    en: 'Back to normal use',
    zh: '恢复普通使用',
    ca: "Torna a l'ús normal",
  },
  lite_settings_leave_text: {
    es: 'Con todas las funciones de tu negocio',
    en: 'With everything that your business has',
    zh: '使用您商家的全部功能',
    ca: 'Amb totes les funcions del teu negoci',
  },
  lite_settings_logout: { es: 'Cerrar sesión', en: 'Sign out', zh: '退出登录', ca: 'Tanca la sessió' },
  lite_products_empty: {
    es: 'Todavía no hay productos aquí',
    en: 'There are no products here yet',
    zh: '这里还没有商品',
    ca: 'Encara no hi ha productes aquí',
  },
  lite_products_empty_text: {
    es: 'Añade el primero y aparecerá en la caja.',
    en: 'Add the first one, and the till shows it.',
    zh: '添加第一个商品后，收银台会显示。',
    ca: 'Afegeix el primer i apareixerà a la caixa.',
  },
  lite_product_new: { es: 'Nuevo producto', en: 'New product', zh: '新商品', ca: 'Producte nou' },
  lite_product_edit: { es: 'Producto', en: 'Product', zh: '商品', ca: 'Producte' },
  lite_product_name: { es: 'Nombre', en: 'Name', zh: '名称', ca: 'Nom' },
  lite_product_price: { es: 'Precio', en: 'Price', zh: '价格', ca: 'Preu' },
  lite_product_taxes: { es: 'Impuestos', en: 'Taxes', zh: '税率', ca: 'Impostos' },
  lite_product_no_taxes: {
    es: 'Sin impuestos en tu negocio',
    en: 'Your business has no taxes',
    zh: '您的商家没有税率',
    ca: 'El teu negoci no té impostos',
  },
  lite_product_shown: {
    es: 'Se vende en la caja',
    en: 'Sold at the till',
    zh: '在收银台销售',
    ca: 'Es ven a la caixa',
  },
  lite_product_shown_text: {
    es: 'Apágalo mientras no quede.',
    en: 'Switch it off while there is none left.',
    zh: '售罄时请关闭。',
    ca: 'Apaga-ho mentre no en quedi.',
  },
} satisfies Texts;
