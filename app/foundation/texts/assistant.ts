/*
 * Holds the words of a screen where one asks a question: a greeting with an example, the field and
 * its button, and what is said when nothing can answer or no answer comes.
 */
import type { Texts } from '@/foundation/texts/Texts';

/**
 * The text for a missing connection promises that the question went nowhere else, so it fits only
 * where nothing was sent. `assistant_no_answer` promises nothing of the kind and can also stand
 * after a question has gone out.
 */
export const assistant = {
  assistant_title: { es: 'Asistente', en: 'Assistant', zh: '助手', ca: 'Assistent' },
  assistant_greeting: {
    es: 'Pregunta lo que quieras',
    en: 'Ask anything',
    zh: '有什么想问的？',
    ca: 'Pregunta el que vulguis',
  },
  assistant_greeting_text: {
    es: 'Por ejemplo: ¿qué se vendió más esta semana?',
    en: 'For example: what sold best this week?',
    zh: '例如：本周什么卖得最好？',
    ca: "Per exemple: què s'ha venut més aquesta setmana?",
  },
  assistant_placeholder: { es: 'Pregunta', en: 'Question', zh: '问题', ca: 'Pregunta' },
  assistant_send: { es: 'Preguntar', en: 'Ask', zh: '提问', ca: 'Pregunta' },
  assistant_not_connected: {
    es: 'El asistente no está conectado',
    en: 'The assistant is not connected',
    zh: '助手未连接',
    ca: "L'assistent no està connectat",
  },
  assistant_not_connected_text: {
    es: 'Esta instalación de Tandrel no tiene ningún servicio que responda. Tu pregunta no ha salido de aquí.',
    en: 'This installation of Tandrel has no service that answers. Your question has gone nowhere else.',
    zh: '此 Tandrel 安装没有可应答的服务。您的问题没有发送到其他地方。',
    ca: 'Aquesta instal·lació de Tandrel no té cap servei que respongui. La teva pregunta no ha sortit d’aquí.',
  },
  assistant_no_answer: { es: 'No hay respuesta', en: 'There is no answer', zh: '没有答案', ca: 'No hi ha resposta' },
} satisfies Texts;
