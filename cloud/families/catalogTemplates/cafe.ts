import { shelf } from './shelves';

/** Factors beside a coffee with milk. */
export const cafe = [
  shelf(
    ['Coffee', 'Café'],
    'F3B562',
    `
☕ | Latte                    | Café con leche              | - | 1
☕ | Espresso                 | Café solo                   | - | 0.7
☕ | Cortado                  | Cortado                     | - | 0.8
☕ | Americano                | Café americano              | - | 0.8
☕ | Cappuccino               | Capuchino                   | - | 1.1
☕ | Flat white               | Flat white                  | - | 1.1
🧊 | Iced latte               | Café con leche y hielo      | - | 1.2
🧊 | Cold brew                | Café en frío                | - | 1.3
`,
  ),
  shelf(
    ['Other drinks', 'Otras bebidas'],
    '6B9E4B',
    `
🍵 | Tea                      | Té                          | - | 0.8
🍫 | Hot chocolate            | Chocolate caliente          | - | 1.2
🍊 | Fresh orange juice       | Zumo de naranja natural     | - | 1.3
💧 | Water                    | Agua                        | - | 0.6
🥤 | Soft drink               | Refresco                    | - | 0.9
`,
  ),
  shelf(
    ['Bakery', 'Bollería'],
    '8C5A3C',
    `
🥐 | Croissant                | Cruasán                     | - | 0.9
🍫 | Chocolate croissant      | Napolitana de chocolate     | - | 1
🧁 | Muffin                   | Magdalena                   | - | 1
🍪 | Cookie                   | Galleta                     | - | 0.8
🍌 | Banana bread             | Bizcocho de plátano         | - | 1.2
`,
  ),
  shelf(
    ['Food', 'Comida'],
    'F2743D',
    `
🍅 | Toast with tomato        | Tostada con tomate          | - | 1.2
🥑 | Avocado toast            | Tostada de aguacate         | - | 2.4
🥪 | Ham and cheese sandwich  | Mixto de jamón y queso      | - | 1.9
🥣 | Granola bowl             | Bol de granola              | - | 2.2
`,
  ),
];
