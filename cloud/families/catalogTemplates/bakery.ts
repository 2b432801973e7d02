import { shelf } from './shelves';

/** Factors beside a baguette. */
export const bakery = [
  shelf(
    ['Bread', 'Pan'],
    '8C5A3C',
    `
🥖 | Baguette                 | Barra                       | - | 1
🍞 | Country loaf             | Hogaza                      | - | 3
🌾 | Wholemeal loaf           | Pan integral                | - | 2.8
🍞 | Sliced loaf              | Pan de molde                | - | 2.6
🌻 | Seeded loaf              | Pan de semillas             | - | 3
🥯 | Roll                     | Panecillo                   | - | 0.5
`,
  ),
  shelf(
    ['Pastries', 'Bollería'],
    'F3B562',
    `
🥐 | Croissant                | Cruasán                     | - | 1.3
🍫 | Chocolate croissant      | Napolitana de chocolate     | - | 1.5
🧁 | Muffin                   | Magdalena                   | - | 1
🍩 | Doughnut                 | Rosquilla                   | - | 1.2
🍪 | Cookie                   | Galleta                     | - | 1
`,
  ),
  shelf(
    ['Cakes and savory', 'Tartas y salados'],
    'F08FB4',
    `
🍰 | Slice of cake            | Porción de tarta            | - | 3
🎂 | Whole cake               | Tarta entera                | - | 20
🥧 | Savory pie               | Empanada                    | - | 2.5
🥪 | Sandwich                 | Bocadillo                   | - | 3.5
`,
  ),
];
