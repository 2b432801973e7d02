import type { Texts } from './Texts';

export const logout = {
  logout_action: { es: 'Cerrar sesión', en: 'Sign out', zh: '退出登录', ca: 'Tanca la sessió' },
  logout_account: {
    es: '¿Cerrar la sesión en este dispositivo?',
    en: 'Sign out on this device?',
    zh: '要在此设备上退出登录吗？',
    ca: 'Vols tancar la sessió en aquest dispositiu?',
  },
} satisfies Texts;
