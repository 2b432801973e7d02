import type { Texts } from '@/foundation/texts/Texts';

/** Why something cannot be done in an organization. */
export const orvaneRefused = {
  orvane_refused_code: {
    es: 'Ninguna organización tiene este código. Compruébalo con quien te lo dio.',
    en: 'No organization has this code. Check it with whoever gave it to you.',
    zh: '没有组织使用此代码。请与提供者核对。',
    ca: "Cap organització no té aquest codi. Comprova'l amb qui te l'ha donat.",
  },
  orvane_refused_gone: {
    es: 'Ya no está: otra persona lo ha quitado.',
    en: 'It is there no more: somebody else has taken it away.',
    zh: '已不存在：已被其他人移除。',
    ca: 'Ja no hi és: una altra persona ho ha tret.',
  },
  orvane_refused_manager: {
    es: 'Esto solo lo pueden hacer las personas responsables.',
    en: 'Only managers can do that.',
    zh: '只有管理员可以执行此操作。',
    ca: 'Això només ho poden fer les persones responsables.',
  },
  orvane_refused_below_itself: {
    es: 'Un grupo no puede formar parte de sí mismo.',
    en: 'A group cannot be part of itself.',
    zh: '小组不能属于自身。',
    ca: 'Un grup no pot formar part de si mateix.',
  },
  orvane_refused_published: {
    es: 'Este mensaje ya se ha enviado.',
    en: 'This message has gone out already.',
    zh: '此消息已发送。',
    ca: 'Aquest missatge ja s’ha enviat.',
  },
  orvane_refused_left: {
    es: 'Para volver a esta organización necesitas una invitación.',
    en: 'To come back to this organization you need an invitation.',
    zh: '要重新加入此组织，您需要获得邀请。',
    ca: 'Per tornar a aquesta organització necessites una invitació.',
  },
  orvane_refused_known: {
    es: 'Esta persona ya forma parte de la organización.',
    en: 'This person belongs to the organization already.',
    zh: '此人已是组织成员。',
    ca: "Aquesta persona ja forma part de l'organització.",
  },
  orvane_refused_only_manager: {
    es: 'Primero tiene que haber otra persona responsable.',
    en: 'Somebody else has to be a manager first.',
    zh: '请先指定另一位管理员。',
    ca: "Abans hi ha d'haver una altra persona responsable.",
  },
  orvane_refused_nobody: {
    es: 'En estos grupos aún no hay nadie más.',
    en: 'Nobody else is in these groups yet.',
    zh: '这些小组中暂无其他成员。',
    ca: 'En aquests grups encara no hi ha ningú més.',
  },
  orvane_refused_target: {
    es: 'Uno de estos grupos ya no existe. Elige otra vez.',
    en: 'One of these groups is there no more. Choose again.',
    zh: '其中一个小组已不存在，请重新选择。',
    ca: 'Un d’aquests grups ja no existeix. Torna a triar.',
  },
} satisfies Texts;
