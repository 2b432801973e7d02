import type { Texts } from './Texts';

export const logout = {
  logout_action: { es: 'Cerrar sesión', en: 'Sign out', zh: '退出登录', ca: 'Tanca la sessió' },
} satisfies Texts;
