import type { Texts } from '@/foundation/texts/Texts';

/** What people are told of their organizations. */
export const orvaneNotice = {
  orvane_notice_invited: {
    es: '%name% te invita',
    en: '%name% invites you',
    zh: '%name%邀请您加入',
    ca: '%name% et convida',
  },
  orvane_notice_invited_text: {
    es: 'Abre la aplicación de tu organización para responder.',
    en: 'Open the app of your organization to answer.',
    zh: '请打开组织应用进行回复。',
    ca: "Obre l'aplicació de la teva organització per respondre.",
  },
  orvane_notice_invited_mail: {
    es: 'Instala Orvane y entra con %email%: allí encontrarás la invitación.',
    en: 'Install Orvane and sign in with %email%: you will find the invitation there.',
    zh: '安装 Orvane 并使用 %email% 登录，即可看到邀请。',
    ca: 'Instal·la Orvane i entra amb %email%: hi trobaràs la invitació.',
  },
  orvane_notice_removed: {
    es: 'Ya no formas parte de %name%',
    en: 'You no longer belong to %name%',
    zh: '您已不再属于%name%',
    ca: 'Ja no formes part de %name%',
  },
  orvane_notice_removed_text: {
    es: 'Una persona responsable te ha dado de baja.',
    en: 'A manager has taken you off the list.',
    zh: '管理员已将您移出名单。',
    ca: "Una persona responsable t'ha donat de baixa.",
  },
  orvane_notice_broadcast: { es: 'Mensaje nuevo', en: 'New message', zh: '新消息', ca: 'Missatge nou' },
} satisfies Texts;
