/*
 * Holds what is said while somebody waits for a code or types one, in four languages. The failures
 * are kept apart because each asks for something else: a wrong code is typed again, an expired one
 * is replaced by a new one, and too many tries mean waiting.
 */
import type { Texts } from './Texts';

/**
 * The waiting text needs both `%value%` and `%seconds%`. Chinese writes them without a space
 * between, so spacing belongs to the translation and not to the values put in.
 */
export const verification = {
  verification_unreceived: {
    es: '¿No te ha llegado el código?',
    en: 'Did the code not arrive?',
    zh: '没有收到验证码？',
    ca: "No t'ha arribat el codi?",
  },
  verification_waiting: {
    es: 'Podrás pedir otro código en %value% %seconds%',
    en: 'You can ask for another code in %value% %seconds%',
    zh: '%value%%seconds%后可重新获取验证码',
    ca: 'Podràs demanar un altre codi en %value% %seconds%',
  },
  verification_resend: { es: 'Enviar otra vez', en: 'Send it again', zh: '重新发送', ca: 'Torna a enviar' },
  verification_wrong: {
    es: 'Este código no es correcto. Escríbelo otra vez.',
    en: 'This is not the code. Type it once more.',
    zh: '验证码不正确，请重新输入。',
    ca: 'Aquest codi no és correcte. Torna a escriure-lo.',
  },
  verification_expired: {
    es: 'Este código ya no vale. Pide otro.',
    en: 'This code has run out. Ask for another one.',
    zh: '验证码已过期，请重新获取。',
    ca: "Aquest codi ja no val. Demana'n un altre.",
  },
  verification_too_many: {
    es: 'Demasiados intentos. Espera unos minutos.',
    en: 'Too many tries. Wait a few minutes.',
    zh: '尝试次数过多，请稍等几分钟。',
    ca: 'Massa intents. Espera uns minuts.',
  },
  verification_leave: {
    es: '¿Seguir más tarde? Tendrás que volver a entrar.',
    en: 'Go on later? You will have to sign in again.',
    zh: '稍后再继续？届时需要重新登录。',
    ca: 'Continuar més tard? Hauràs de tornar a entrar.',
  },
} satisfies Texts;
