/*
 * Words the life of a PIN: entering it, choosing and repeating a new one, saving it, and what to
 * do when it is forgotten. Errors have entries of their own, so a wrong PIN, too many tries, a PIN
 * in use and two differing entries can be told apart.
 */
import type { Texts } from './Texts';

/**
 * The marker in pin_new_for is {name} in braces, so a replacement that looks for percent signs
 * would leave it standing. The length of 4 digits is written into pin_create in each language and
 * has to agree with the check on input. Two entries split the advice by role: pin_ask_manager
 * sends somebody to a manager, while pin_of_manager sends managers to the settings after a
 * password sign-in.
 */
export const pin = {
  pin_enter: { es: 'Escribe tu PIN', en: 'Enter your PIN', zh: '请输入您的 PIN 码', ca: 'Escriu el teu PIN' },
  pin_incorrect: { es: 'PIN incorrecto', en: 'Wrong PIN', zh: 'PIN 码不正确', ca: 'PIN incorrecte' },
  pin_too_many: {
    es: 'Demasiados intentos. Espera un momento y vuelve a probar.',
    en: 'Too many tries. Wait a moment, then try again.',
    zh: '尝试次数过多，请稍后再试。',
    ca: 'Massa intents. Espera un moment i torna-ho a provar.',
  },
  pin_taken: {
    es: 'Alguien del equipo ya usa este PIN. Elige otro.',
    en: 'Somebody in your team uses this PIN. Choose another one.',
    zh: '团队中已有人使用此 PIN 码，请换一个。',
    ca: "Algú de l'equip ja fa servir aquest PIN. Tria'n un altre.",
  },
  pin_forgotten: { es: 'He olvidado mi PIN', en: 'I forgot my PIN', zh: '忘记 PIN 码', ca: 'He oblidat el meu PIN' },
  pin_create: {
    es: 'Elige un PIN de 4 cifras',
    en: 'Choose a PIN of 4 digits',
    zh: '请设置 4 位 PIN 码',
    ca: 'Tria un PIN de 4 xifres',
  },
  pin_repeat: { es: 'Escríbelo otra vez', en: 'Enter it once more', zh: '请再输入一次', ca: "Torna'l a escriure" },
  pin_different: {
    es: 'Los PIN no coinciden',
    en: 'The two PINs differ',
    zh: '两次输入的 PIN 码不一致',
    ca: 'Els PIN no coincideixen',
  },
  pin_new: { es: 'PIN nuevo', en: 'New PIN', zh: '新 PIN 码', ca: 'PIN nou' },
  pin_new_for: {
    es: 'PIN nuevo para {name}',
    en: 'New PIN for {name}',
    zh: '为{name}设置新 PIN 码',
    ca: 'PIN nou per a {name}',
  },
  pin_save: { es: 'Guardar PIN', en: 'Save PIN', zh: '保存 PIN 码', ca: 'Desa el PIN' },
  pin_saved: { es: 'PIN guardado', en: 'PIN saved', zh: 'PIN 码已保存', ca: 'PIN desat' },
  pin_ask_manager: {
    es: 'Pide a un responsable que te ponga el PIN',
    en: 'Ask a manager to set your PIN',
    zh: '请让经理为您设置 PIN 码',
    ca: 'Demana a un responsable que et posi el PIN',
  },
  pin_of_manager: {
    es: 'El PIN de un responsable se cambia en los ajustes, tras entrar con su contraseña',
    en: 'Managers set their own PIN in the settings, after signing in with their password',
    zh: '经理需用密码登录后，在设置中更改自己的 PIN 码',
    ca: "El PIN d'un responsable es canvia a la configuració, després d'entrar amb la contrasenya",
  },
} satisfies Texts;
