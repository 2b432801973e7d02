import type { Texts } from './Texts';

/** A membership that several people use. */
export const sharing = {
  sharing_add: {
    es: 'Compartir con alguien',
    en: 'Share with somebody',
    zh: '与他人共享',
    ca: 'Compartir amb algú',
  },
  sharing_with: { es: 'Compartida con', en: 'Shared with', zh: '共享给', ca: 'Compartida amb' },
  sharing_hint: {
    es: 'Se escribe en la página del negocio',
    en: "To enter on the shop's page",
    zh: '请对方在店铺页面输入',
    ca: "S'escriu a la pàgina del negoci",
  },
  sharing_stop: {
    es: '¿Dejar de compartir la membresía?',
    en: 'Stop sharing the membership?',
    zh: '停止共享会员？',
    ca: 'Vols deixar de compartir la subscripció?',
  },
  sharing_join: {
    es: 'Membresía compartida',
    en: 'Shared membership',
    zh: '共享会员',
    ca: 'Subscripció compartida',
  },
  sharing_join_text: {
    es: 'Con el código que te han dado.',
    en: 'With the code that you were given.',
    zh: '输入您收到的邀请码。',
    ca: "Amb el codi que t'han donat.",
  },
  sharing_code: { es: 'Código', en: 'Code', zh: '邀请码', ca: 'Codi' },
  sharing_unknown: {
    es: 'Este código no vale, o ya se usó.',
    en: 'This code is wrong, or was used already.',
    zh: '邀请码无效或已被使用。',
    ca: "Aquest codi no val, o ja s'ha fet servir.",
  },
} satisfies Texts;
