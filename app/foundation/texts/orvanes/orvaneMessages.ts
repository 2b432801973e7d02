import type { Texts } from '@/foundation/texts/Texts';

/** Messages to the people of an organization. */
export const orvaneMessages = {
  orvane_messages_empty: {
    es: 'Aún no hay mensajes',
    en: 'No messages yet',
    zh: '暂无消息',
    ca: 'Encara no hi ha missatges',
  },
  orvane_messages_empty_text: {
    es: 'Aquí verás lo que te cuenta tu organización.',
    en: 'What your organization tells you will be here.',
    zh: '组织发给您的消息会显示在这里。',
    ca: "Aquí veuràs el que t'explica la teva organització.",
  },
  orvane_messages_empty_manager: {
    es: 'Escribe a todos o a algunos grupos, y mira quién lo ha leído.',
    en: 'Write to everybody, or to some groups, and see who has read it.',
    zh: '可发给所有人或部分小组，并查看谁已阅读。',
    ca: 'Escriu a tothom o a alguns grups, i mira qui ho ha llegit.',
  },
  orvane_message: { es: 'Mensaje', en: 'Message', zh: '消息', ca: 'Missatge' },
  orvane_message_new: { es: 'Nuevo mensaje', en: 'New message', zh: '新消息', ca: 'Missatge nou' },
  orvane_message_title: { es: 'Título', en: 'Title', zh: '标题', ca: 'Títol' },
  orvane_message_body: { es: 'Mensaje', en: 'Message', zh: '内容', ca: 'Missatge' },
  orvane_message_receivers: { es: 'Para', en: 'To', zh: '发送给', ca: 'Per a' },
  orvane_message_to: { es: 'Para %groups%', en: 'To %groups%', zh: '发送给%groups%', ca: 'Per a %groups%' },
  orvane_message_draft: { es: 'Borrador', en: 'Draft', zh: '草稿', ca: 'Esborrany' },
  orvane_message_keep: {
    es: 'Guardar como borrador',
    en: 'Keep as a draft',
    zh: '存为草稿',
    ca: 'Desa com a esborrany',
  },
  orvane_message_discard: { es: 'Descartar', en: 'Discard', zh: '放弃', ca: 'Descarta' },
  orvane_message_unread: { es: 'Sin leer', en: 'Not read yet', zh: '未读', ca: 'Sense llegir' },
  orvane_message_read_by: {
    es: 'Leído por %read% de %count%',
    en: 'Read by %read% of %count%',
    zh: '已读 %read%/%count%',
    ca: 'Llegit per %read% de %count%',
  },
  orvane_message_send: {
    es: '¿Enviar este mensaje a %count% personas?',
    en: 'Send this message to %count% people?',
    zh: '要将此消息发送给 %count% 人吗？',
    ca: 'Vols enviar aquest missatge a %count% persones?',
  },
  orvane_message_send_one: {
    es: '¿Enviar este mensaje a una persona?',
    en: 'Send this message to one person?',
    zh: '要将此消息发送给 1 人吗？',
    ca: 'Vols enviar aquest missatge a una persona?',
  },
  orvane_priority: { es: 'Prioridad', en: 'Priority', zh: '优先级', ca: 'Prioritat' },
  orvane_priority_normal: { es: 'Normal', en: 'Normal', zh: '普通', ca: 'Normal' },
  orvane_priority_high: { es: 'Importante', en: 'Important', zh: '重要', ca: 'Important' },
  orvane_priority_urgent: { es: 'Urgente', en: 'Urgent', zh: '紧急', ca: 'Urgent' },
} satisfies Texts;
