import { type Shelf, shelf } from './shelves';

/** Factors beside the simplest programme of the tunnel. */
export const wash: Shelf[] = [
  {
    ...shelf(
      ['Programs', 'Programas'],
      '3EB8D0',
      `
🚗 | Basic wash               | Lavado básico               | -   | 1
🧼 | Wash and wax             | Lavado con cera             | -   | 1.5
✨ | Full wash                | Lavado completo             | -   | 2
`,
    ),
    isWash: true,
  },
  shelf(
    ['By hand', 'A mano'],
    '2F5D9B',
    `
🧽 | Outside by hand          | Exterior a mano             | 45  | 2.5
🧹 | Inside                   | Interior                    | 45  | 2.5
🚗 | Inside and outside       | Interior y exterior         | 90  | 4.5
🌟 | Full detailing           | Detallado completo          | 240 | 16
`,
  ),
  shelf(
    ['Extras', 'Extras'],
    '9B6BD3',
    `
💨 | Vacuum                   | Aspirado                    | 15  | 0.5
🛞 | Wheels                   | Llantas                     | 10  | 0.5
🧴 | Tire shine               | Abrillantado de neumáticos  | 5   | 0.3
🚿 | Underbody                | Bajos                       | 10  | 0.5
🐶 | Pet hair                 | Pelo de mascota             | 30  | 1.5
💺 | Upholstery               | Tapicería                   | 120 | 6
💺 | Leather care             | Cuidado del cuero           | 60  | 4
💡 | Headlights               | Pulido de faros             | 45  | 4
⚙️ | Engine bay               | Motor                       | 45  | 3
🎁 | Air freshener            | Ambientador                 | -   | 0.3
`,
  ),
];
