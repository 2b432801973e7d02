import type { Texts } from '@/foundation/texts/Texts';

/** Cards that are kept to pay with later. */
export const savedCards = {
  // Why a charge was refused
  payment_card_declined: {
    es: 'El banco ha rechazado la tarjeta',
    en: 'The bank has declined the card',
    zh: '银行拒绝了这张卡',
    ca: 'El banc ha rebutjat la targeta',
  },
  payment_card_funds: {
    es: 'La tarjeta no tiene fondos suficientes',
    en: 'There is not enough money on the card',
    zh: '卡内余额不足',
    ca: 'La targeta no té prou fons',
  },
  payment_card_expired: {
    es: 'La tarjeta ha caducado',
    en: 'The card has expired',
    zh: '这张卡已过期',
    ca: 'La targeta ha caducat',
  },
  payment_card_code_missing: {
    es: 'El banco pide el código de la tarjeta',
    en: 'The bank asks for the code of the card',
    zh: '银行要求提供卡的安全码',
    ca: 'El banc demana el codi de la targeta',
  },
  payment_card_no_merchant: {
    es: 'Aquí aún no se cobran tarjetas en línea',
    en: 'Cards are not charged online here yet',
    zh: '此处尚未启用在线刷卡',
    ca: 'Aquí encara no es cobren targetes en línia',
  },
  payment_card_not_connected: {
    es: 'El procesador de tarjetas no está conectado',
    en: 'The card processor is not connected',
    zh: '尚未连接银行卡处理商',
    ca: 'El processador de targetes no està connectat',
  },
  payment_authorization_error: {
    es: 'No se ha cobrado la tarjeta.',
    en: 'The card was not charged.',
    zh: '未能从卡上扣款。',
    ca: "No s'ha cobrat la targeta.",
  },

  // Choosing one
  payment_method_select: {
    es: 'Elige cómo se paga',
    en: 'Choose a way to pay',
    zh: '选择付款方式',
    ca: 'Tria com es paga',
  },
  payment_method_first: { es: 'Añadir una tarjeta', en: 'Add a card', zh: '添加银行卡', ca: 'Afegeix una targeta' },
  payment_method_add: { es: 'Otra tarjeta', en: 'Another card', zh: '添加银行卡', ca: 'Una altra targeta' },
  payment_method_change: { es: 'Cambiar', en: 'Change', zh: '更改', ca: 'Canvia' },
  payment_method_empty: {
    es: 'Aún no hay tarjetas',
    en: 'No cards yet',
    zh: '暂无银行卡',
    ca: 'Encara no hi ha targetes',
  },
  payment_method_empty_text: {
    es: 'Guarda una y paga la próxima vez sin escribir nada.',
    en: 'Save one, and pay next time without typing anything.',
    zh: '保存一张卡，下次付款无需再输入。',
    ca: "Desa'n una i paga el pròxim cop sense escriure res.",
  },

  // One's own cards
  payment_method_manager: { es: 'Mis tarjetas', en: 'My cards', zh: '我的银行卡', ca: 'Les meves targetes' },
  payment_method_manager_text: {
    es: 'Con las que pagas en línea',
    en: 'With which you pay online',
    zh: '用于在线付款',
    ca: 'Amb les quals pagues en línia',
  },
  payment_method_make_default: {
    es: 'Usar siempre esta',
    en: 'Use this one first',
    zh: '设为首选',
    ca: 'Fes servir aquesta primer',
  },
  payment_method_default: { es: 'Habitual', en: 'First choice', zh: '首选', ca: 'Habitual' },
  payment_method_expired: { es: 'Caducada', en: 'Expired', zh: '已过期', ca: 'Caducada' },
  payment_method_expiry: { es: 'Caduca', en: 'Valid until', zh: '有效期至', ca: 'Caduca' },
  payment_method_ending: {
    es: '%brand% terminada en %last4%',
    en: '%brand% ending in %last4%',
    zh: '%brand%，尾号 %last4%',
    ca: '%brand% acabada en %last4%',
  },
  payment_method_delete_question: {
    es: '¿Eliminar la tarjeta? No se cobrará nada más en ella.',
    en: 'Delete the card? Nothing more will be charged to it.',
    zh: '要删除这张卡吗？之后不会再从中扣款。',
    ca: 'Vols eliminar la targeta? No s’hi cobrarà res més.',
  },

  // Typing one
  payment_card_new: { es: 'Nueva tarjeta', en: 'New card', zh: '新银行卡', ca: 'Targeta nova' },
  payment_card_details: { es: 'Datos de la tarjeta', en: 'Card details', zh: '银行卡信息', ca: 'Dades de la targeta' },
  payment_card_save: { es: 'Guardar tarjeta', en: 'Save card', zh: '保存银行卡', ca: 'Desa la targeta' },
  payment_card_kept: {
    es: 'El número va directo al procesador de tarjetas. Aquí solo quedan la marca, las últimas cifras y la caducidad.',
    en: 'The number goes straight to the card processor. Only brand, last digits and expiry are kept here.',
    zh: '卡号直接发送给银行卡处理商。此处仅保存卡组织、尾号和有效期。',
    ca: 'El número va directe al processador de targetes. Aquí només en queden la marca, les últimes xifres i la caducitat.',
  },
  payment_card_page_missing: {
    es: 'La página de la tarjeta no se abre',
    en: 'The card page does not open',
    zh: '无法打开银行卡页面',
    ca: 'La pàgina de la targeta no s’obre',
  },
  payment_card_page_silent: {
    es: 'El procesador de tarjetas no responde. Inténtalo de nuevo.',
    en: 'The card processor does not answer. Try again.',
    zh: '银行卡处理商没有响应，请重试。',
    ca: 'El processador de targetes no respon. Torna-ho a provar.',
  },

  // What a stored card lacks
  payment_cvv_title: { es: 'Código de la tarjeta', en: 'Security code', zh: '安全码', ca: 'Codi de la targeta' },
  payment_cvv_message: {
    es: 'El banco lo pide antes de cobrar.',
    en: 'The bank asks for it before it pays.',
    zh: '银行扣款前需要验证。',
    ca: 'El banc el demana abans de cobrar.',
  },
  payment_cvv_verify: { es: 'Comprobar y pagar', en: 'Verify and pay', zh: '验证并付款', ca: 'Comprova i paga' },
  payment_cvv_error: {
    es: 'No se ha podido comprobar la tarjeta.',
    en: 'The card could not be verified.',
    zh: '无法验证这张卡。',
    ca: "No s'ha pogut comprovar la targeta.",
  },
  payment_card_data_required_title: {
    es: 'Nuevos datos de la tarjeta',
    en: 'New card details',
    zh: '更新银行卡信息',
    ca: 'Noves dades de la targeta',
  },
  payment_card_data_required_message: {
    es: 'Ya no se puede cobrar en la tarjeta guardada. Escribe los datos de la nueva.',
    en: 'The stored card can no longer be charged. Enter the details of the new one.',
    zh: '已保存的卡无法再扣款，请输入新卡信息。',
    ca: 'Ja no es pot cobrar a la targeta desada. Escriu les dades de la nova.',
  },
} satisfies Texts;
