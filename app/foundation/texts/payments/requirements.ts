import type { Texts } from '@/foundation/texts/Texts';

/** What a card processor still has to know. */
export const requirements = {
  payment_requirements: {
    es: 'Datos que faltan',
    en: 'Missing details',
    zh: '待补资料',
    ca: 'Dades que falten',
  },
  payment_requirements_subtitle: {
    es: 'Lo que pide el procesador de tarjetas',
    en: 'What your card processor asks for',
    zh: '刷卡处理商要求的资料',
    ca: 'El que demana el processador de targetes',
  },
  payment_requirements_empty: {
    es: 'Nadie te pide nada',
    en: 'Nothing is asked for',
    zh: '没有待补资料',
    ca: 'Ningú no et demana res',
  },
  payment_requirements_empty_text: {
    es: 'Solo un procesador conectado puede pedir datos. Mientras no lo haya, esta lista queda vacía.',
    en: 'Only a connected processor can ask for details. While there is none, this list stays empty.',
    zh: '只有已连接的处理商才会要求资料。未连接时，此列表为空。',
    ca: 'Només un processador connectat pot demanar dades. Mentre no n’hi hagi cap, aquesta llista queda buida.',
  },
  payment_requirements_send: { es: 'Enviar', en: 'Send', zh: '提交', ca: 'Envia' },
  payment_requirements_value: { es: 'Respuesta', en: 'Answer', zh: '回答', ca: 'Resposta' },
  payment_requirements_file: {
    es: 'Es un documento: entrégalo en la página del procesador.',
    en: 'This is a document: hand it in on the processor’s own pages.',
    zh: '此项为文件，请在处理商网站上提交。',
    ca: 'És un document: lliura’l a la pàgina del processador.',
  },
} satisfies Texts;
