/*
 * Words the entry of a phone number and its confirmation by a code sent as a text message. The
 * texts follow the user from the number and country, through the reason for confirming and the
 * consent, to typing the code. Two entries carry %name% markers that have to be replaced before
 * display.
 */
import type { Texts } from './Texts';

/**
 * Consent comes in two wordings, with and without %privacy%; the marker sits mid-sentence in
 * Chinese, so the sentence can't be built by appending the policy's name. Keep %privacy% and
 * %value% spelled alike in each language, or the replacement misses one. The code's length, six
 * digits, is part of phone_code_text and has to match what is sent.
 */
export const phone = {
  phone_number: { es: 'Teléfono', en: 'Phone number', zh: '电话号码', ca: 'Telèfon' },
  phone_wrong: {
    es: 'Revisa el número: le faltan o le sobran cifras',
    en: 'Check the number: it is too short or too long',
    zh: '请检查号码：位数不对',
    ca: 'Revisa el número: hi falten o hi sobren xifres',
  },
  phone_country: { es: 'País', en: 'Country', zh: '国家或地区', ca: 'País' },
  phone_no_countries: {
    es: 'No hay países para elegir',
    en: 'There are no countries to choose from',
    zh: '没有可选的国家或地区',
    ca: 'No hi ha països per triar',
  },
  phone_verification_title: {
    es: 'Confirma tu teléfono',
    en: 'Confirm your phone',
    zh: '验证手机号',
    ca: 'Confirma el teu telèfon',
  },
  phone_verification_text: {
    es: 'Así te reconocemos si pierdes el acceso a tu cuenta.',
    en: 'This is how we recognize you if you ever lose your way in.',
    zh: '如果您无法登录，我们将通过手机号确认您的身份。',
    ca: "Així et reconeixem si perds l'accés al teu compte.",
  },
  phone_verification_consent: {
    es: 'Acepto recibir un código por SMS.',
    en: 'I agree to receive a code by text message.',
    zh: '我同意接收短信验证码。',
    ca: 'Accepto rebre un codi per SMS.',
  },
  phone_verification_consent_privacy: {
    es: 'Acepto recibir un código por SMS según la %privacy%.',
    en: 'I agree to receive a code by text message, under the %privacy%.',
    zh: '我同意根据%privacy%接收短信验证码。',
    ca: 'Accepto rebre un codi per SMS segons la %privacy%.',
  },
  phone_verification_consent_missing: {
    es: 'Marca la casilla para que podamos enviarte el código.',
    en: 'Tick the box, so that we may send you the code.',
    zh: '请先勾选同意，我们才能发送验证码。',
    ca: 'Marca la casella perquè et puguem enviar el codi.',
  },
  phone_code_text: {
    es: 'Escribe el código de seis cifras que hemos enviado a %value%',
    en: 'Type the code of six digits that we have sent to %value%',
    zh: '请输入发送至 %value% 的六位验证码',
    ca: 'Escriu el codi de sis xifres que hem enviat a %value%',
  },
} satisfies Texts;
