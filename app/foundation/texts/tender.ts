import type { Texts } from './Texts';

/** Taking one payment: the amount, and what the card terminal does meanwhile. */
export const tender = {
  tender_due: { es: 'Por cobrar', en: 'To pay', zh: '应收', ca: 'Per cobrar' },
  tender_too_much: {
    es: 'Solo el efectivo puede superar lo que falta',
    en: 'Only cash can exceed what is due',
    zh: '只有现金可以超过应收金额',
    ca: "Només l'efectiu pot superar el que falta",
  },
  tender_nothing: {
    es: 'Escribe un importe',
    en: 'Enter an amount',
    zh: '请输入金额',
    ca: 'Escriu un import',
  },
  tender_card_balance: {
    es: 'En la tarjeta quedan %amount%',
    en: '%amount% is left on the card',
    zh: '卡内余额 %amount%',
    ca: 'A la targeta queden %amount%',
  },
  tender_change: { es: 'Cambio', en: 'Change', zh: '找零', ca: 'Canvi' },
  tender_received: { es: 'Recibido', en: 'Received', zh: '实收', ca: 'Rebut' },
  tender_kind_question: {
    es: '¿Crédito o débito?',
    en: 'Credit or debit?',
    zh: '信用卡还是借记卡？',
    ca: 'Crèdit o dèbit?',
  },
  tender_credit: { es: 'Tarjeta de crédito', en: 'Credit card', zh: '信用卡', ca: 'Targeta de crèdit' },
  tender_debit: { es: 'Tarjeta de débito', en: 'Debit card', zh: '借记卡', ca: 'Targeta de dèbit' },

  // What happens at the terminal
  tender_checking: {
    es: 'Comprobando con el terminal',
    en: 'Checking with the terminal',
    zh: '正在与终端核对',
    ca: 'Comprovant amb el terminal',
  },
  tender_starting: {
    es: 'Preparando el terminal',
    en: 'Getting the terminal ready',
    zh: '正在准备终端',
    ca: 'Preparant el terminal',
  },
  tender_presenting: {
    es: 'Acerca, inserta o pasa la tarjeta',
    en: 'Tap, insert or swipe the card',
    zh: '请挥卡、插卡或刷卡',
    ca: 'Acosta, insereix o passa la targeta',
  },
  tender_presenting_detail: {
    es: 'El terminal está esperando al cliente.',
    en: 'The terminal is waiting for the customer.',
    zh: '终端正在等待顾客。',
    ca: 'El terminal està esperant el client.',
  },
  tender_stopping: {
    es: 'Deteniendo el terminal',
    en: 'Stopping the terminal',
    zh: '正在停止终端',
    ca: 'Aturant el terminal',
  },
  tender_stopping_detail: {
    es: 'Un momento: enseguida sabremos si se ha cobrado.',
    en: 'One moment: we are finding out whether the card was charged.',
    zh: '请稍候，正在确认是否已扣款。',
    ca: "Un moment: de seguida sabrem si s'ha cobrat.",
  },
  tender_unstopped: {
    es: 'El terminal sigue adelante',
    en: 'The terminal did not stop',
    zh: '终端未停止',
    ca: 'El terminal continua',
  },
  tender_unstopped_detail: {
    es: 'Cancela en el propio terminal, o deja que termine.',
    en: 'Cancel on the terminal itself, or let it finish.',
    zh: '请在终端上取消，或等待其完成。',
    ca: 'Cancel·la al mateix terminal, o deixa que acabi.',
  },
  tender_signing: {
    es: 'Esperando la firma',
    en: 'Waiting for the signature',
    zh: '等待签名',
    ca: 'Esperant la firma',
  },
  tender_saving: {
    es: 'Aprobado. Guardando el cobro',
    en: 'Approved. Saving the payment',
    zh: '已批准，正在保存收款',
    ca: 'Aprovat. Desant el cobrament',
  },
  tender_stop: { es: 'Cancelar el cobro', en: 'Cancel payment', zh: '取消收款', ca: 'Cancel·la el cobrament' },

  // How it ended, and what to do next
  tender_partial: {
    es: 'La tarjeta solo ha cubierto %amount%',
    en: 'The card only covered %amount%',
    zh: '该卡仅支付了 %amount%',
    ca: 'La targeta només ha cobert %amount%',
  },
  tender_partial_detail: {
    es: 'Faltan %amount%. Cóbralos de otra forma o con otra tarjeta.',
    en: '%amount% is still due. Take it in another way or with another card.',
    zh: '还差 %amount%，请用其他方式或另一张卡收取。',
    ca: "Falten %amount%. Cobra'ls d'una altra manera o amb una altra targeta.",
  },
  tender_late: {
    es: 'Ya se había cobrado',
    en: 'It was too late to cancel',
    zh: '取消太晚，已扣款',
    ca: "Ja s'havia cobrat",
  },
  tender_late_detail: {
    es: 'Se han cobrado %amount% a la tarjeta y el cobro está guardado. Para devolverlo, reembolsa el pedido.',
    en: 'The card was charged %amount%, and the payment is saved. To give it back, refund the order.',
    zh: '已从卡中扣款 %amount% 并保存。如需退还，请为订单退款。',
    ca: "S'han cobrat %amount% a la targeta i el cobrament està desat. Per tornar-lo, reemborsa la comanda.",
  },
  tender_found: {
    es: 'La tarjeta ya se había cobrado',
    en: 'The card was already charged',
    zh: '该卡已扣款',
    ca: "La targeta ja s'havia cobrat",
  },
  tender_found_detail: {
    es: 'Hemos encontrado el cobro en el terminal y está guardado. No se ha cobrado otra vez.',
    en: 'We found the payment on the terminal and saved it. Nothing was charged again.',
    zh: '已在终端找到该笔收款并保存，未重复扣款。',
    ca: "Hem trobat el cobrament al terminal i està desat. No s'ha cobrat una altra vegada.",
  },
  tender_declined: {
    es: 'Tarjeta rechazada',
    en: 'Card declined',
    zh: '刷卡被拒',
    ca: 'Targeta rebutjada',
  },
  tender_declined_detail: {
    es: 'El terminal dice: «%reason%». No se ha cobrado nada.',
    en: 'The terminal says “%reason%”. Nothing was charged.',
    zh: '终端提示：“%reason%”。未扣款。',
    ca: "El terminal diu: «%reason%». No s'ha cobrat res.",
  },
  tender_cancelled: { es: 'Cobro cancelado', en: 'Payment canceled', zh: '已取消收款', ca: 'Cobrament cancel·lat' },
  tender_not_charged: {
    es: 'No se ha cobrado nada a la tarjeta.',
    en: 'The card was not charged.',
    zh: '未从卡中扣款。',
    ca: "No s'ha cobrat res a la targeta.",
  },
  tender_refused: {
    es: 'El terminal está ocupado',
    en: 'The terminal is busy',
    zh: '终端正忙',
    ca: 'El terminal està ocupat',
  },
  tender_refused_detail: {
    es: 'No se ha cobrado nada. Espera a que termine el cobro en curso.',
    en: 'Nothing was charged. Wait until the payment before this one is done.',
    zh: '未扣款。请等待前一笔收款完成。',
    ca: "No s'ha cobrat res. Espera que acabi el cobrament en curs.",
  },
  tender_failed: {
    es: 'El terminal no está listo',
    en: 'The terminal is not ready',
    zh: '终端未就绪',
    ca: 'El terminal no està a punt',
  },
  tender_failed_detail: {
    es: 'No se ha cobrado nada. Comprueba que el terminal esté encendido y conectado.',
    en: 'Nothing was charged. Check that the terminal is on and connected.',
    zh: '未扣款。请检查终端是否已开机并连接。',
    ca: "No s'ha cobrat res. Comprova que el terminal estigui engegat i connectat.",
  },
  tender_unknown: {
    es: 'Aún no sabemos si se ha cobrado',
    en: 'We cannot tell yet if the card was charged',
    zh: '尚不确定是否已扣款',
    ca: "Encara no sabem si s'ha cobrat",
  },
  tender_unknown_detail: {
    es: 'El terminal no contesta. Seguimos preguntando; mientras tanto, no vuelvas a cobrar.',
    en: 'The terminal is not answering. We keep asking; until we know, do not charge again.',
    zh: '终端没有响应。我们会继续查询，在此之前请勿重复扣款。',
    ca: 'El terminal no contesta. Continuem preguntant; mentrestant, no tornis a cobrar.',
  },
  tender_missing: {
    es: '¿Se ha cobrado a la tarjeta?',
    en: 'Was the card charged?',
    zh: '卡是否已被扣款？',
    ca: "S'ha cobrat a la targeta?",
  },
  tender_missing_detail: {
    es: 'El terminal no encuentra este cobro. Mira su pantalla o su comprobante antes de contestar.',
    en: 'The terminal cannot find this payment. Look at its screen or its slip before you answer.',
    zh: '终端找不到这笔收款。请先查看其屏幕或签购单再回答。',
    ca: 'El terminal no troba aquest cobrament. Mira la pantalla o el comprovant abans de contestar.',
  },
  tender_missing_confirm: {
    es: 'No se ha cobrado',
    en: 'It was not charged',
    zh: '未扣款',
    ca: "No s'ha cobrat",
  },
  tender_unsaved: {
    es: 'Cobrado, pero aún sin guardar',
    en: 'The card was charged, but the payment is not saved yet',
    zh: '已扣款，但尚未保存',
    ca: 'Cobrat, però encara sense desar',
  },
  tender_unsaved_detail: {
    es: 'No vuelvas a cobrar. El cobro queda en este dispositivo hasta que se pueda guardar.',
    en: 'Do not charge again. This device keeps the payment until it can be saved.',
    zh: '请勿重复扣款。在保存之前，该笔收款会保留在本设备上。',
    ca: 'No tornis a cobrar. El cobrament queda en aquest dispositiu fins que es pugui desar.',
  },
  tender_ask_again: { es: 'Preguntar otra vez', en: 'Ask again', zh: '再次查询', ca: 'Torna-ho a preguntar' },
  tender_save_now: { es: 'Guardar ahora', en: 'Save now', zh: '立即保存', ca: 'Desa-ho ara' },
  tender_later: { es: 'Más tarde', en: 'Later', zh: '稍后', ca: 'Més tard' },
  tender_other_way: {
    es: 'Cobrar de otra forma',
    en: 'Pay another way',
    zh: '换种方式收款',
    ca: "Cobra d'una altra manera",
  },

  // Without a terminal
  tender_no_terminal: {
    es: 'Este dispositivo no tiene terminal de tarjetas',
    en: 'This device has no card terminal',
    zh: '本设备没有刷卡终端',
    ca: 'Aquest dispositiu no té terminal de targetes',
  },
  tender_no_terminal_detail: {
    es: 'Cobra de otra forma, o abre el pedido en un dispositivo con terminal.',
    en: 'Pay another way, or open the order on a device with a terminal.',
    zh: '请换种方式收款，或在带终端的设备上打开订单。',
    ca: "Cobra d'una altra manera, o obre la comanda en un dispositiu amb terminal.",
  },
  tender_other_device: {
    es: 'Envía el cobro a uno de estos dispositivos.',
    en: 'Send the payment to one of these devices.',
    zh: '将收款发送到以下设备之一。',
    ca: "Envia el cobrament a un d'aquests dispositius.",
  },
} satisfies Texts;
