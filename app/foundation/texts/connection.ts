import type { Texts } from './Texts';

export const connection = {
  connection_generic_error: {
    es: 'No se ha podido completar. Comprueba la conexión e inténtalo de nuevo.',
    en: 'That did not work. Check the connection and try again.',
    zh: '操作未完成，请检查网络后重试。',
    ca: "No s'ha pogut completar. Comprova la connexió i torna-ho a provar.",
  },
} satisfies Texts;
