/*
 * Follows somebody who sets an e-mail address: they are asked for it, told that a code will come,
 * and then asked to type that code. %value% is the place for the address that the code went to, so
 * that a typing mistake can be noticed and another address used.
 */
import type { Texts } from './Texts';

/**
 * The invalid text speaks of the address, not of a wrong code. Six digits are spelled out in each
 * language, so another length of code means changing all four.
 */
export const email = {
  email_address: { es: 'Correo electrónico', en: 'E-mail', zh: '邮箱', ca: 'Correu electrònic' },
  email_set_title: {
    es: '¿Cuál es tu correo?',
    en: 'What is your e-mail?',
    zh: '您的邮箱是？',
    ca: 'Quin és el teu correu?',
  },
  email_set_subtitle: {
    es: 'Te enviaremos un código para comprobar que es tuyo.',
    en: 'We will send you a code, to make sure that it is yours.',
    zh: '我们会发送验证码，以确认邮箱属于您。',
    ca: "T'enviarem un codi per comprovar que és teu.",
  },
  email_verification_title: {
    es: 'Confirma tu correo',
    en: 'Confirm your e-mail',
    zh: '验证邮箱',
    ca: 'Confirma el teu correu',
  },
  email_verification_text: {
    es: 'Escribe el código de seis cifras que hemos enviado a %value%',
    en: 'Type the code of six digits that we have sent to %value%',
    zh: '请输入发送至 %value% 的六位验证码',
    ca: 'Escriu el codi de sis xifres que hem enviat a %value%',
  },
  email_verification_invalid_text: {
    es: 'Esto no es una dirección de correo',
    en: 'This is not an e-mail address',
    zh: '邮箱格式不正确',
    ca: 'Això no és una adreça de correu',
  },
  email_verification_change: {
    es: 'Usar otro correo',
    en: 'Use another e-mail',
    zh: '使用其他邮箱',
    ca: 'Fes servir un altre correu',
  },
} satisfies Texts;
