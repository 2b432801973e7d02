/*
 * Words the prompts that tell somebody whether they are on shift now and invite them to clock in.
 * Putting it off is allowed, and the text for that announces when the question returns.
 */
import type { Texts } from '@/foundation/texts/Texts';

/**
 * `shift_later_text` promises a new prompt at the next PIN entry, so it holds only while the code
 * that asks does so. The prefix `shift_` is shared with `shift` and `shiftRecords`; check those
 * tables too before adding a key.
 */
export const shiftCard = {
  shift_open_extraordinary: {
    es: 'Empezar turno extra',
    en: 'Start an extra shift',
    zh: '开始额外班次',
    ca: 'Comença un torn extra',
  },
  shift_current: { es: 'Te toca ahora', en: 'These are your hours', zh: '现在是您的班次', ca: 'Ara et toca' },
  shift_unavailable: {
    es: 'Ahora no tienes turno',
    en: 'You have no shift now',
    zh: '您现在没有班次',
    ca: 'Ara no tens torn',
  },
  shift_prompt: {
    es: 'Tu turno ya ha empezado',
    en: 'Your shift has begun',
    zh: '您的班次已开始',
    ca: 'El teu torn ja ha començat',
  },
  shift_prompt_text: {
    es: 'Fíchalo ahora para que cuenten todas tus horas.',
    en: 'Clock in now, so that all your hours count.',
    zh: '请立即打卡，以便计入全部工时。',
    ca: 'Fitxa ara perquè comptin totes les teves hores.',
  },
  shift_clocked_in: { es: 'Turno fichado', en: 'You are clocked in', zh: '您已打卡上班', ca: 'Torn fitxat' },
  shift_later: { es: 'Más tarde', en: 'Later', zh: '稍后', ca: 'Més tard' },
  shift_later_text: {
    es: 'Te lo preguntaremos con tu próximo PIN.',
    en: 'You will be asked again with your next PIN.',
    zh: '下次输入 PIN 时会再次提醒。',
    ca: "T'ho tornarem a preguntar amb el pròxim PIN.",
  },
} satisfies Texts;
