import { shelf } from './shelves';

/** Factors beside a haircut. */
export const barber = [
  shelf(
    ['Hair', 'Cabello'],
    '2F5D9B',
    `
💈 | Haircut                  | Corte                       | 30 | 1
✨ | Skin fade                | Degradado                   | 40 | 1.2
🪒 | Buzz cut                 | Rapado a máquina            | 15 | 0.6
✂️ | Scissor cut              | Corte a tijera              | 45 | 1.3
👦 | Kids’ cut                | Corte infantil              | 25 | 0.8
👴 | Senior cut               | Corte para mayores          | 30 | 0.8
🧴 | Wash and style           | Lavado y peinado            | 20 | 0.6
🪒 | Head shave               | Afeitado de cabeza          | 30 | 0.9
`,
  ),
  shelf(
    ['Beard', 'Barba'],
    '8C5A3C',
    `
🧔 | Beard trim               | Arreglo de barba            | 20 | 0.6
🪒 | Beard with razor         | Barba a navaja              | 30 | 0.8
💨 | Hot towel shave          | Afeitado con toalla caliente | 30 | 0.9
✂️ | Mustache                 | Bigote                      | 10 | 0.3
`,
  ),
  shelf(
    ['Together', 'Combinados'],
    '4FA38F',
    `
💈 | Haircut and beard        | Corte y barba               | 50 | 1.5
✨ | Haircut, beard and wash  | Corte, barba y lavado       | 60 | 1.8
👨‍👦 | Parent and child         | Corte para dos: adulto y niño | 55 | 1.6
`,
  ),
  shelf(
    ['Extras', 'Extras'],
    '9B6BD3',
    `
✨ | Eyebrows                 | Cejas                       | 10 | 0.3
👃 | Nose and ears            | Nariz y orejas              | 10 | 0.3
🎨 | Gray blending            | Camuflaje de canas          | 30 | 1.1
🎨 | Hair color               | Tinte                       | 60 | 1.8
💆 | Scalp massage            | Masaje capilar              | 15 | 0.5
🧴 | Pomade                   | Pomada                      | -  | 0.7
🧴 | Beard oil                | Aceite para barba           | -  | 0.8
`,
  ),
];
