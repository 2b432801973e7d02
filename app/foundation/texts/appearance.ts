import type { Texts } from './Texts';

/** How this device shows things. */
export const appearance = {
  appearance_theme: { es: 'Colores', en: 'Colors', zh: '颜色', ca: 'Colors' },
  appearance_device: { es: 'Como el dispositivo', en: 'Like the device', zh: '跟随设备', ca: 'Com el dispositiu' },
  appearance_screen: { es: 'Pantalla', en: 'Screen', zh: '屏幕', ca: 'Pantalla' },
  appearance_keep_on: {
    es: 'Mantener la pantalla encendida',
    en: 'Keep the screen on',
    zh: '保持屏幕常亮',
    ca: 'Mantén la pantalla encesa',
  },
  appearance_keep_on_text: {
    es: 'Mientras Tandrel esté a la vista',
    en: 'While Tandrel is in view',
    zh: '当 Tandrel 显示时',
    ca: 'Mentre Tandrel sigui a la vista',
  },
  appearance_items: {
    es: 'Artículos al vender',
    en: 'Items while selling',
    zh: '销售时的商品',
    ca: 'Articles en vendre',
  },
  appearance_items_horizontal: { es: 'Foto pequeña', en: 'Small picture', zh: '小图', ca: 'Foto petita' },
  appearance_items_vertical: { es: 'Foto grande', en: 'Large picture', zh: '大图', ca: 'Foto gran' },
  appearance_item_columns: {
    es: 'Artículos uno al lado de otro',
    en: 'Items side by side',
    zh: '并排商品数',
    ca: 'Articles un al costat de l’altre',
  },
  appearance_modifier_columns: {
    es: 'Extras uno al lado de otro',
    en: 'Extras side by side',
    zh: '并排附加项数',
    ca: 'Extres un al costat de l’altre',
  },
  appearance_categories: {
    es: 'Categorías en pantallas anchas',
    en: 'Categories on wide screens',
    zh: '宽屏上的分类',
    ca: 'Categories en pantalles amples',
  },
  appearance_categories_horizontal: { es: 'Encima', en: 'Above', zh: '上方', ca: 'A sobre' },
  appearance_categories_vertical: { es: 'Al lado', en: 'Beside', zh: '侧边', ca: 'Al costat' },
} satisfies Texts;
