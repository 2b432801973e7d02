/*
 * Words both ends of the support chat: the greeting for whoever asks, and the lists of questions
 * and people for whoever answers. A separate pair of texts covers an installation where nobody
 * answers.
 */
import type { Texts } from '@/foundation/texts/Texts';

/**
 * Keys ending in _text carry the longer line that belongs to the title of the same name, so the
 * two change together. The greeting promises that an answer waits after the chat is closed, which
 * ties this wording to how conversations are kept. The keys begin with administrator_ although the
 * constant is called support.
 */
export const support = {
  administrator_support: { es: 'Soporte', en: 'Support', zh: '支持', ca: 'Suport' },
  administrator_support_greetings: {
    es: '¿En qué podemos ayudarte?',
    en: 'How can we help you?',
    zh: '我们能为您做些什么？',
    ca: 'En què et podem ajudar?',
  },
  administrator_support_greetings_text: {
    es: 'Escríbenos. Si cierras la conversación, la respuesta te espera aquí.',
    en: 'Write to us. If you close the chat, the answer waits for you here.',
    zh: '请给我们留言。关闭对话后，答复会保留在这里。',
    ca: "Escriu-nos. Si tanques la conversa, la resposta t'espera aquí.",
  },
  administrator_support_nobody: {
    es: 'Nadie contesta aquí',
    en: 'Nobody answers here',
    zh: '此处无人答复',
    ca: 'Ningú contesta aquí',
  },
  administrator_support_nobody_text: {
    es: 'Esta instalación no tiene a nadie que atienda el soporte.',
    en: 'This installation has nobody who answers for the support.',
    zh: '此安装未设置支持人员。',
    ca: 'Aquesta instal·lació no té ningú que atengui el suport.',
  },
  administrator_requests: { es: 'Consultas', en: 'Questions', zh: '咨询', ca: 'Consultes' },
  administrator_requests_empty: {
    es: 'Nadie ha preguntado nada',
    en: 'Nobody has asked anything',
    zh: '暂无咨询',
    ca: 'Ningú ha preguntat res',
  },
  administrator_requests_empty_text: {
    es: 'Lo que la gente pregunte al soporte aparecerá aquí.',
    en: 'What people ask the support will be here.',
    zh: '用户向支持提出的问题将显示在这里。',
    ca: 'El que la gent pregunti al suport apareixerà aquí.',
  },
  administrator_users: { es: 'Personas', en: 'People', zh: '用户', ca: 'Persones' },
  administrator_users_empty: { es: 'No hay nadie', en: 'There is nobody', zh: '没有用户', ca: 'No hi ha ningú' },
} satisfies Texts;
