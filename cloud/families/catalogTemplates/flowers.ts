import { shelf } from './shelves';

/** Factors beside a bouquet of the season. */
export const flowers = [
  shelf(
    ['Bouquets', 'Ramos'],
    'F08FB4',
    `
💐 | Seasonal bouquet         | Ramo de temporada           | - | 1
🌹 | Dozen roses              | Docena de rosas             | - | 1.4
🌹 | Single rose              | Rosa suelta                 | - | 0.15
🌻 | Sunflowers               | Girasoles                   | - | 0.7
🌷 | Tulips                   | Tulipanes                   | - | 0.6
🌾 | Dried flowers            | Flores secas                | - | 0.9
👰 | Bridal bouquet           | Ramo de novia               | - | 4
`,
  ),
  shelf(
    ['Plants', 'Plantas'],
    '6B9E4B',
    `
🌸 | Orchid                   | Orquídea                    | - | 0.8
🪴 | House plant              | Planta de interior          | - | 0.7
🌵 | Cactus                   | Cactus                      | - | 0.25
🌱 | Succulent                | Suculenta                   | - | 0.2
🌿 | Herbs in a pot           | Aromáticas en maceta        | - | 0.15
`,
  ),
  shelf(
    ['For occasions', 'Para ocasiones'],
    '9B6BD3',
    `
🌼 | Table centerpiece        | Centro de mesa              | - | 1.3
🕊️ | Funeral wreath           | Corona fúnebre              | - | 5
🏺 | Vase                     | Jarrón                      | - | 0.6
`,
  ),
];
