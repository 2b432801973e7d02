import { shelf } from './shelves';

/** Factors beside a cut with blow-dry. */
export const hair = [
  shelf(
    ['Cut and style', 'Corte y peinado'],
    'F08FB4',
    `
💇 | Cut and blow-dry         | Corte y secado              | 60  | 1
✂️ | Cut                      | Corte                       | 45  | 0.75
💇‍♂️ | Men’s cut                | Corte de hombre             | 30  | 0.55
👧 | Kids’ cut                | Corte infantil              | 30  | 0.45
✂️ | Fringe                   | Flequillo                   | 15  | 0.2
💨 | Blow-dry                 | Secado y peinado            | 40  | 0.6
✨ | Updo                     | Recogido                    | 60  | 1.3
👰 | Bride                    | Peinado de novia            | 120 | 4
`,
  ),
  shelf(
    ['Color', 'Color'],
    '9B6BD3',
    `
🎨 | Roots                    | Raíces                      | 90  | 1.2
🎨 | Full color               | Color completo              | 120 | 1.6
✨ | Highlights               | Mechas                      | 150 | 2.4
✨ | Balayage                 | Balayage                    | 180 | 3
🧴 | Toner                    | Matizador                   | 30  | 0.7
`,
  ),
  shelf(
    ['Care', 'Cuidado'],
    '4FA38F',
    `
🧴 | Deep treatment           | Tratamiento intensivo       | 30  | 0.7
✨ | Keratin                  | Alisado de keratina         | 150 | 3.4
🌀 | Perm                     | Permanente                  | 120 | 2
💆 | Scalp massage            | Masaje capilar              | 20  | 0.4
🧴 | Shampoo                  | Champú                      | -   | 0.5
🧴 | Hair mask                | Mascarilla                  | -   | 0.6
`,
  ),
];
