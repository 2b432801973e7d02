/*
 * Labels the message box of a conversation, the states of a message from unsent to read, and the
 * appointment that a message can mention.
 */
import type { Texts } from '@/foundation/texts/Texts';

/**
 * chat_at_place needs named marks because the order changes with the language: for 10:30 and
 * Centro, English gives “10:30 at Centro” and Chinese “Centro，10:30”.
 */
export const chat = {
  chat_input_placeholder: { es: 'Mensaje', en: 'Message', zh: '消息', ca: 'Missatge' },
  chat_send: { es: 'Enviar', en: 'Send', zh: '发送', ca: 'Envia' },
  chat_unsent: { es: 'No enviado', en: 'Not sent', zh: '未发送', ca: 'No enviat' },
  chat_sending: { es: 'Enviando', en: 'Sending', zh: '发送中', ca: "S'està enviant" },
  chat_sent: { es: 'Enviado', en: 'Sent', zh: '已发送', ca: 'Enviat' },
  chat_read: { es: 'Leído', en: 'Read', zh: '已读', ca: 'Llegit' },
  chat_message_error: {
    es: 'No se puede abrir esta conversación.',
    en: 'This conversation cannot be opened.',
    zh: '无法打开此对话。',
    ca: 'No es pot obrir aquesta conversa.',
  },
  chat_about: { es: 'Sobre esta cita', en: 'About this appointment', zh: '关于此预约', ca: 'Sobre aquesta cita' },
  chat_about_remove: { es: 'No mencionarla', en: 'Leave it out', zh: '不提及', ca: 'No esmentar-la' },
  chat_at_place: { es: '%time% en %place%', en: '%time% at %place%', zh: '%place%，%time%', ca: '%time% a %place%' },
} satisfies Texts;
