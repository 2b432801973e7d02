/*
 * Tells somebody why the application does not run normally in this window: another tab has it
 * open, or the window keeps no data.
 */
import type { Texts } from './Texts';

/**
 * Each title needs its text beside it: "in a normal one" only makes sense after "This window". The
 * first text also promises that the waiting tab goes on without a reload.
 */
export const store = {
  store_taken_title: {
    es: 'Tandrel está abierto en otra pestaña',
    en: 'Tandrel is open in another tab',
    zh: 'Tandrel 已在另一个标签页中打开',
    ca: 'Tandrel és obert en una altra pestanya',
  },
  store_taken_text: {
    es: 'Sigue allí, o ciérrala y esta continuará sola.',
    en: 'Carry on there, or close it and this one continues by itself.',
    zh: '请在那里继续操作；关闭它后，此页面会自动继续。',
    ca: 'Continua allà, o tanca-la i aquesta continuarà sola.',
  },
  store_nothing_kept: {
    es: 'Esta ventana no guarda nada',
    en: 'This window keeps nothing',
    zh: '此窗口不保存任何内容',
    ca: 'Aquesta finestra no desa res',
  },
  store_nothing_kept_text: {
    es: 'Abre Tandrel en una normal.',
    en: 'Open Tandrel in a normal one.',
    zh: '请在普通窗口中打开 Tandrel。',
    ca: 'Obre Tandrel en una de normal.',
  },
} satisfies Texts;
