/*
 * Words the giving of a tip, to the whole team or to one person, and the thanks afterwards.
 */
import type { Texts } from '@/foundation/texts/Texts';

/**
 * `tip_thank` needs a name in place of `%name%`; `tip_general` does without one. The footer states
 * that suggestions are based on the amount before tip, so the sums shown with it must be worked
 * out that way.
 */
export const tip = {
  tip_add_tip: { es: 'Añadir propina', en: 'Add a tip', zh: '添加小费', ca: 'Afegeix propina' },
  tip_general: { es: 'Todo el equipo', en: 'The whole team', zh: '整个团队', ca: "Tot l'equip" },
  tip_thanks: { es: 'Dar las gracias', en: 'Say thank you', zh: '表示感谢', ca: 'Donar les gràcies' },
  tip_thank: {
    es: 'Dejar propina a %name%',
    en: 'Leave a tip for %name%',
    zh: '给 %name% 小费',
    ca: 'Deixa propina a %name%',
  },
  tip_given: {
    es: '¡Gracias! Ya lo tiene.',
    en: 'Thank you! It is on its way.',
    zh: '谢谢！小费已送出。',
    ca: 'Gràcies! Ja ho té.',
  },
  tip_suggestions_footer: {
    es: 'Calculada sobre el importe antes de propina. ¡Gracias!',
    en: 'Based on the amount before tip. Thank you!',
    zh: '按未含小费的金额计算，谢谢！',
    ca: "Calculada sobre l'import abans de propina. Gràcies!",
  },
} satisfies Texts;
