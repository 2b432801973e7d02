/*
 * Labels a kiosk's cart and favorites. The cart texts hold no number, only the words for one item
 * or several; Chinese uses the same for both.
 */
import type { Texts } from './Texts';

export const kiosk = {
  kiosk_item_in_cart: {
    es: 'artículo en el carrito',
    en: 'item in the cart',
    zh: '件商品在购物车中',
    ca: 'article a la cistella',
  },
  kiosk_items_in_cart: {
    es: 'artículos en el carrito',
    en: 'items in the cart',
    zh: '件商品在购物车中',
    ca: 'articles a la cistella',
  },
  kiosk_favorites: { es: 'Favoritos', en: 'Favorites', zh: '常用商品', ca: 'Preferits' },
} satisfies Texts;
