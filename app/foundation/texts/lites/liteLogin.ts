/*
 * Words for signing in to the till, with the e-mail and the password each under a title of its
 * own, and two ways out: making an account or signing in differently.
 */
import type { Texts } from '../Texts';

/**
 * These speak of opening the till where `login` speaks of opening the business, so the two sets
 * are not interchangeable even where they ask for the same thing. Only the e-mail title comes with
 * an explaining text.
 */
export const liteLogin = {
  lite_login_email_title: { es: 'Hola otra vez', en: 'Hello again', zh: '欢迎回来', ca: 'Hola una altra vegada' },
  lite_login_email_text: {
    es: 'Escribe tu correo para abrir la caja.',
    en: 'Write your e-mail to open the till.',
    zh: '输入邮箱以打开收银台。',
    ca: 'Escriu el teu correu per obrir la caixa.',
  },
  lite_login_password_title: { es: 'Tu contraseña', en: 'Your password', zh: '您的密码', ca: 'La teva contrasenya' },
  lite_login_open: { es: 'Abrir la caja', en: 'Open the till', zh: '打开收银台', ca: 'Obre la caixa' },
  lite_login_signup: { es: 'Crear una cuenta', en: 'Make an account', zh: '创建账户', ca: 'Crea un compte' },
  lite_login_other: {
    es: 'Entrar de otra forma',
    en: 'Sign in another way',
    zh: '其他登录方式',
    ca: "Entra d'una altra manera",
  },
} satisfies Texts;
