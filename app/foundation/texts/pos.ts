/*
 * Words the till's start screen: the question of who is selling, the advice when nobody can sell
 * yet, and the steps for giving the device another use.
 */
import type { Texts } from './Texts';

/**
 * Signing out is asked in two steps, and their order matters: "Until then" in
 * pos_close_system_logout_confirmation refers to the sign-in with e-mail and password that
 * pos_close_system_logout describes, so it makes no sense alone. The subtitle for an empty list
 * tells the user to pull down, which ties it to a screen that reloads on that gesture.
 */
export const pos = {
  pos_account: { es: '¿Quién atiende?', en: 'Who is at the till?', zh: '谁在收银？', ca: 'Qui atén?' },
  pos_no_accounts_title: {
    es: 'Nadie puede cobrar todavía',
    en: 'Nobody can sell yet',
    zh: '还没有人可以收银',
    ca: 'Encara ningú pot cobrar',
  },
  pos_no_accounts_subtitle: {
    es: 'Marca como vendedor a alguien de tu equipo y desliza hacia abajo.',
    en: 'Mark somebody in your team as a seller, then pull down.',
    zh: '请先把一位团队成员设为销售人员，然后下拉刷新。',
    ca: 'Marca com a venedor algú del teu equip i llisca cap avall.',
  },
  pos_close_system: {
    es: 'Usar este dispositivo para otra cosa',
    en: 'Use this device for something else',
    zh: '将此设备用于其他用途',
    ca: 'Fes servir aquest dispositiu per a una altra cosa',
  },
  pos_close_system_logout: {
    es: '¿Cerrar la sesión de este dispositivo? Para volver a usarlo habrá que entrar con correo y contraseña.',
    en: 'Sign this device out? To use it again, somebody has to sign in with e-mail and password.',
    zh: '要让此设备退出登录吗？再次使用时需要用邮箱和密码登录。',
    ca: "Vols tancar la sessió d'aquest dispositiu? Per tornar-lo a fer servir caldrà entrar amb correu i contrasenya.",
  },
  pos_close_system_logout_confirmation: {
    es: 'El equipo no podrá cobrar con este dispositivo hasta entonces. ¿Seguro?',
    en: 'Until then, your team cannot sell on this device. Are you sure?',
    zh: '在那之前，团队无法用此设备收银。确定吗？',
    ca: "Fins aleshores, l'equip no podrà cobrar amb aquest dispositiu. Segur?",
  },
} satisfies Texts;
