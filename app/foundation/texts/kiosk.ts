import type { Texts } from './Texts';

export const kiosk = {
  kiosk_item_in_cart: {
    es: 'artículo en el carrito',
    en: 'item in the cart',
    zh: '件商品在购物车中',
    ca: 'article al cistell',
  },
  kiosk_items_in_cart: {
    es: 'artículos en el carrito',
    en: 'items in the cart',
    zh: '件商品在购物车中',
    ca: 'articles al cistell',
  },
  kiosk_favorites: { es: 'Favoritos', en: 'Favorites', zh: '最受欢迎', ca: 'Preferits' },
} satisfies Texts;
