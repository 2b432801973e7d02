import type { Texts } from './Texts';

export const session = {
  session_ended: {
    es: 'Tu sesión ha terminado. Inicia sesión otra vez para continuar.',
    en: 'Your session has ended. Sign in again to carry on.',
    zh: '登录已过期，请重新登录后继续。',
    ca: 'La teva sessió ha acabat. Torna a iniciar sessió per continuar.',
  },
} satisfies Texts;
