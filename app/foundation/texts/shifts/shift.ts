/*
 * Holds the two shift texts needed outside the shift screens: ending a shift, and the question
 * when signing out with one still open.
 */
import type { Texts } from '@/foundation/texts/Texts';

export const shift = {
  shift_close: { es: 'Cerrar turno', en: 'End shift', zh: '结束班次', ca: 'Tanca el torn' },
  shift_clock_out_logout_optional: {
    es: 'Tu turno sigue abierto. ¿Quieres cerrarlo antes de salir?',
    en: 'Your shift is still open. End it before you sign out?',
    zh: '您的班次尚未结束。退出前要结束班次吗？',
    ca: 'El teu torn encara és obert. El vols tancar abans de sortir?',
  },
} satisfies Texts;
