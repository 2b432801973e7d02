/*
 * Holds the wording for changing many catalog items at once, for filling a menu in bulk and for
 * the catalog settings of a device. Each key leads to one object with the same sentence in
 * Spanish, English, Chinese and Catalan. The satisfies clause checks the whole object against the
 * shared Texts type and still keeps the exact keys in the type of the constant.
 */
import type { Texts } from './Texts';

/**
 * {0} marks the place of a value and has to stay in all four languages: with 12,
 * catalog_bulk_update_action reads “Change 12” in English and “修改 12 件” in Chinese.
 * catalog_options_words is a row of single words parted by spaces, not a sentence, and its words
 * are ones that the title lacks.
 */
export const catalog = {
  catalog_bulk_update_title: {
    es: 'Cambiar varios a la vez',
    en: 'Change many items at once',
    zh: '批量修改商品',
    ca: 'Canvia’n molts alhora',
  },
  catalog_bulk_update_action: { es: 'Cambiar {0}', en: 'Change {0}', zh: '修改 {0} 件', ca: "Canvia'n {0}" },
  catalog_bulk_choose: { es: 'Elige artículos', en: 'Choose items', zh: '请选择商品', ca: 'Tria articles' },
  catalog_bulk_update_success: { es: 'Cambiados: {0}', en: 'Changed: {0}', zh: '已修改：{0}', ca: 'Canviats: {0}' },
  catalog_bulk_leave: { es: 'Dejar como está', en: 'Leave as it is', zh: '保持不变', ca: 'Deixa-ho com està' },
  catalog_bulk_on: { es: 'Sí', en: 'Yes', zh: '是', ca: 'Sí' },
  catalog_bulk_off: { es: 'No', en: 'No', zh: '否', ca: 'No' },
  catalog_bulk_apply: { es: 'Cambiar', en: 'Change', zh: '修改', ca: 'Canvia' },
  catalog_bulk_taxes: {
    es: 'Ponerles estos impuestos',
    en: 'Give them these taxes',
    zh: '设置以下税费',
    ca: "Posa'ls aquests impostos",
  },
  catalog_menu_bulk_generate_title: {
    es: 'Llenar la carta',
    en: 'Fill the menu',
    zh: '填充菜单',
    ca: 'Omple la carta',
  },
  catalog_menu_bulk_generate_action: { es: 'Poner {0}', en: 'Put in {0}', zh: '加入 {0} 件', ca: "Posa'n {0}" },
  catalog_menu_bulk_generate_success: {
    es: 'La carta está lista',
    en: 'The menu is filled',
    zh: '菜单已填充',
    ca: 'La carta és a punt',
  },
  catalog_options_title: {
    es: 'Ajustes del catálogo',
    en: 'Catalog settings',
    zh: '目录设置',
    ca: 'Configuració del catàleg',
  },
  catalog_options_words: {
    es: 'costes envases carta',
    en: 'costs packaging menu',
    zh: '成本 包装 菜单',
    ca: 'costos envasos carta',
  },
  catalog_options_device: { es: 'Este dispositivo', en: 'This device', zh: '本设备', ca: 'Aquest dispositiu' },
  catalog_options_menu: {
    es: 'Vender con la carta principal',
    en: 'Sell from the standard menu',
    zh: '使用默认菜单销售',
    ca: 'Ven amb la carta principal',
  },
  catalog_options_menu_text: {
    es: 'Este dispositivo empieza sus ventas con ella.',
    en: 'This device begins its sales with it.',
    zh: '本设备的销售默认使用该菜单。',
    ca: 'Aquest dispositiu comença les vendes amb aquesta.',
  },
} satisfies Texts;
