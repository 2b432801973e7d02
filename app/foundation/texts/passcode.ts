/*
 * Wording in Spanish, English, Chinese and Catalan for choosing a settings passcode, entering it
 * and being told it is wrong or too short.
 */
import type { Texts } from './Texts';

/**
 * The minimum of 6 is written into all four translations without a placeholder, so a different
 * limit means editing each one.
 */
export const passcode = {
  passcode_title: { es: 'Código de ajustes', en: 'Settings passcode', zh: '设置密码', ca: 'Codi de configuració' },
  passcode_create: {
    es: 'Elige un código de ajustes',
    en: 'Choose a settings passcode',
    zh: '请创建设置密码',
    ca: 'Tria un codi de configuració',
  },
  passcode_placeholder: { es: 'Código', en: 'Passcode', zh: '密码', ca: 'Codi' },
  passcode_too_short: {
    es: 'Al menos 6 caracteres',
    en: 'At least 6 characters',
    zh: '至少 6 个字符',
    ca: 'Almenys 6 caràcters',
  },
  passcode_wrong: { es: 'Código incorrecto', en: 'Wrong passcode', zh: '密码不正确', ca: 'Codi incorrecte' },
  passcode_unlock: { es: 'Desbloquear', en: 'Unlock', zh: '解锁', ca: 'Desbloqueja' },
} satisfies Texts;
