import type { Texts } from '@/foundation/texts/Texts';

/** What is sold without standing in the catalog. */
export const customItem = {
  order_custom_item_name: { es: 'Qué es', en: 'What it is', zh: '名称', ca: 'Què és' },
  order_custom_item_price: { es: 'Precio', en: 'Price', zh: '价格', ca: 'Preu' },
  order_custom_item_quantity: { es: 'Cantidad', en: 'Quantity', zh: '数量', ca: 'Quantitat' },
  order_custom_item_keep: {
    es: 'Guardar en el catálogo',
    en: 'Keep it in the catalog',
    zh: '保存到商品目录',
    ca: 'Desa al catàleg',
  },
  order_custom_item_keep_text: {
    es: 'La próxima vez se añade con un toque.',
    en: 'Next time it takes one tap.',
    zh: '下次一点即可添加。',
    ca: "La pròxima vegada s'afegeix amb un toc.",
  },
  order_custom_item_category: {
    es: 'Elige una categoría',
    en: 'Choose a category',
    zh: '选择类别',
    ca: 'Tria una categoria',
  },
  order_custom_item_category_needed: {
    es: 'Elige la categoría en la que se guarda.',
    en: 'Choose the category that it goes to.',
    zh: '请选择要保存到的类别。',
    ca: 'Tria la categoria on es desa.',
  },
  order_custom_item_stock: {
    es: 'Controlar existencias',
    en: 'Track its stock',
    zh: '跟踪库存',
    ca: 'Controlar existències',
  },
  order_custom_item_exists: {
    es: 'El catálogo ya tiene este artículo a este precio.',
    en: 'The catalog already has this item at this price.',
    zh: '目录中已有同名同价的商品。',
    ca: 'El catàleg ja té aquest article a aquest preu.',
  },
  order_custom_item_tags: { es: 'Quién lo prepara', en: 'Who prepares it', zh: '由谁制作', ca: 'Qui ho prepara' },
  order_custom_item_tags_none: {
    es: 'Nadie en especial',
    en: 'Nobody in particular',
    zh: '无特定岗位',
    ca: 'Ningú en especial',
  },
} satisfies Texts;
