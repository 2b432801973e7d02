/*
 * Holds the message for a screen that could not be shown.
 */
import type { Texts } from './Texts';

/**
 * It promises that saved work is still there, so it suits only failures that leave saved data
 * untouched.
 */
export const screen = {
  screen_not_opened: {
    es: 'No hemos podido mostrar esta pantalla. Lo que ya habías guardado sigue ahí.',
    en: 'This screen could not be shown. What you had saved is still there.',
    zh: '无法显示此页面。已保存的内容仍然保留。',
    ca: 'No hem pogut mostrar aquesta pantalla. El que ja havies desat continua allà.',
  },
} satisfies Texts;
