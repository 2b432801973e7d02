import type { Texts } from './Texts';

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
} satisfies Texts;
