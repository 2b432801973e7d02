/*
 * Tells people that their access has ended and how to go on, once for a person's own session and
 * once for a shared screen.
 */
import type { Texts } from './Texts';

/**
 * The two texts are not interchangeable: the first asks the same person to sign in again, the
 * second asks for a colleague's account and promises that the screen resumes where it was.
 */
export const session = {
  session_ended: {
    es: 'Tu sesión ha terminado. Inicia sesión otra vez para continuar.',
    en: 'Your session has ended. Sign in again to carry on.',
    zh: '登录已过期，请重新登录后继续。',
    ca: 'La teva sessió ha acabat. Torna a iniciar sessió per continuar.',
  },
  /** On the screen of a kitchen, a status board, a tunnel or a kiosk. */
  session_station_ended: {
    es: 'La cuenta con la que funciona esta pantalla ya no tiene acceso. Inicia sesión con la de otra persona del equipo y la pantalla seguirá donde estaba. No se pierde nada.',
    en: 'The account this screen runs on no longer has access. Sign in with a colleague’s account, and it carries on where it was. Nothing is lost.',
    zh: '此屏幕所用的账号已无权访问。请用其他团队成员的账号登录，屏幕会从原处继续，内容不会丢失。',
    ca: "El compte amb què funciona aquesta pantalla ja no hi té accés. Inicia la sessió amb el d'una altra persona de l'equip i la pantalla continuarà on era. No es perd res.",
  },
} satisfies Texts;
