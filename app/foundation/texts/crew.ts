import type { Texts } from './Texts';

/** The businesses somebody works for. */
export const crew = {
  crew_title: { es: 'Dónde trabajas', en: 'Where you work', zh: '您工作的店铺', ca: 'On treballes' },
  crew_none: {
    es: 'Aún no trabajas en ningún negocio',
    en: 'You work nowhere yet',
    zh: '尚未加入任何店铺',
    ca: 'Encara no treballes enlloc',
  },
  crew_none_text: {
    es: 'Pide unirte a uno, o espera a que te inviten.',
    en: 'Ask to join a business, or wait for an invitation.',
    zh: '申请加入店铺，或等待邀请。',
    ca: 'Demana unir-te a un negoci, o espera que t’hi convidin.',
  },
  crew_add: { es: 'Añadir un negocio', en: 'Add a business', zh: '添加店铺', ca: 'Afegeix un negoci' },
  crew_membership: { es: 'Tu negocio', en: 'Where you work', zh: '所在店铺', ca: 'El teu negoci' },
  crew_words: {
    es: 'unirse dejar equipo solicitud invitación abrir registrar otro negocio',
    en: 'join leave team request invitation open register another business shop',
    zh: '加入 退出 申请 邀请 开设 注册 店铺',
    ca: 'unir-se deixar equip sol·licitud invitació obrir registrar un altre negoci',
  },
} satisfies Texts;
