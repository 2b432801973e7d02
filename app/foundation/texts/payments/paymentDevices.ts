import type { Texts } from '@/foundation/texts/Texts';

/** Of devices that take payments for others, and of tills that wait for them. */
export const paymentDevices = {
  payment_device: { es: 'Terminal de cobro', en: 'Payment device', zh: '付款设备', ca: 'Terminal de cobrament' },
  payment_device_text: {
    es: 'Con este nombre la eligen las cajas al cobrar',
    en: 'Tills choose it by this name when somebody pays',
    zh: '收银台在收款时通过此名称选择设备',
    ca: 'Les caixes la trien amb aquest nom en cobrar',
  },
  payment_device_name: { es: 'Nombre', en: 'Name', zh: '名称', ca: 'Nom' },
  payment_device_ready: {
    es: 'Listo para cobrar',
    en: 'Ready to take payments',
    zh: '可以收款',
    ca: 'A punt per cobrar',
  },
  payment_device_offline: {
    es: 'Sin conexión: las cajas no pueden enviar cobros',
    en: 'No connection: tills cannot send payments',
    zh: '无连接：收银台无法发送付款',
    ca: 'Sense connexió: les caixes no poden enviar cobraments',
  },
  payment_device_gone: {
    es: 'Este dispositivo ya no está en el negocio',
    en: 'The business no longer has this device',
    zh: '此设备已从商家中移除',
    ca: 'Aquest dispositiu ja no és al negoci',
  },
  payment_device_gone_text: {
    es: 'Alguien lo ha eliminado. En los ajustes puedes usarlo para otra cosa.',
    en: 'Somebody has deleted it. In the settings you can use it for something else.',
    zh: '有人已将其删除。您可以在设置中将其用于其他用途。',
    ca: "Algú l'ha eliminat. A la configuració pots fer-lo servir per a una altra cosa.",
  },
  payment_device_elsewhere: {
    es: 'Se paga en %name%',
    en: 'Being paid at %name%',
    zh: '正在“%name%”付款',
    ca: 'Es paga a %name%',
  },
  payment_device_waits: {
    es: 'El dispositivo aún no lo ha recibido.',
    en: 'The device has not received it yet.',
    zh: '该设备尚未收到。',
    ca: 'El dispositiu encara no ho ha rebut.',
  },
  payment_device_chooses: {
    es: 'El cliente elige allí cómo paga.',
    en: 'The customer chooses there how to pay.',
    zh: '顾客正在该设备上选择付款方式。',
    ca: 'El client tria allà com paga.',
  },
  payment_device_card: {
    es: 'El cliente acerca la tarjeta.',
    en: 'The customer is presenting the card.',
    zh: '顾客正在刷卡。',
    ca: 'El client acosta la targeta.',
  },
  payment_device_tip: {
    es: 'El cliente elige la propina.',
    en: 'The customer is choosing a tip.',
    zh: '顾客正在选择小费。',
    ca: 'El client tria la propina.',
  },
  payment_device_declined: {
    es: 'La tarjeta no ha pagado. El cliente puede volver a intentarlo.',
    en: 'The card did not pay. The customer can try again.',
    zh: '刷卡未成功，顾客可以重试。',
    ca: 'La targeta no ha pagat. El client ho pot tornar a provar.',
  },
  payment_device_unclear: {
    es: 'El terminal de %name% no lo puede decir. Mira su pantalla o su comprobante antes de contestar.',
    en: 'The terminal at %name% cannot say. Look at its screen or its slip before you answer.',
    zh: '“%name%”的终端无法确认。请先查看其屏幕或签购单再回答。',
    ca: 'El terminal de %name% no ho pot dir. Mira la pantalla o el comprovant abans de contestar.',
  },
  payment_device_take_back: {
    es: 'Cobrar aquí',
    en: 'Take the payment here',
    zh: '在此收款',
    ca: 'Cobra aquí',
  },
  payment_device_stopping: {
    es: 'Se le ha pedido que pare. Hasta que responda, no cobres aquí.',
    en: 'It was asked to stop. Until it answers, take no money here.',
    zh: '已要求该设备停止。在其响应之前，请勿在此收款。',
    ca: 'Se li ha demanat que pari. Fins que respongui, no cobris aquí.',
  },
  payment_device_wants_cash: {
    es: 'El cliente paga en efectivo',
    en: 'The customer pays in cash',
    zh: '顾客用现金付款',
    ca: 'El client paga en efectiu',
  },
  payment_device_not_paid: {
    es: 'No se ha pagado allí',
    en: 'It was not paid there',
    zh: '未在那里付款',
    ca: "No s'hi ha pagat",
  },
  payment_device_not_paid_question: {
    es: 'Mira en %name%: ¿seguro que nadie ha pagado allí? Si no, se cobraría dos veces.',
    en: 'Look at %name%: has nobody paid there? Otherwise the money would be taken twice.',
    zh: '请查看“%name%”：确定没有在那里付款吗？否则会重复收款。',
    ca: 'Mira a %name%: segur que ningú hi ha pagat? Si no, es cobraria dues vegades.',
  },
  payment_device_still_there: {
    es: 'Otro dispositivo puede estar cobrando este pedido. Espera a que vuelva la conexión.',
    en: 'Another device may be taking the money for this order. Wait until the connection is back.',
    zh: '其他设备可能正在为此订单收款。请等待网络恢复。',
    ca: 'Un altre dispositiu pot estar cobrant aquesta comanda. Espera que torni la connexió.',
  },
  payment_device_silent: {
    es: 'Ese dispositivo no responde. Allí no se ha cobrado nada.',
    en: 'That device does not answer. Nothing was taken there.',
    zh: '该设备没有响应。那里没有收取任何款项。',
    ca: "Aquell dispositiu no respon. No s'hi ha cobrat res.",
  },
  payment_device_busy: {
    es: 'Ahora mismo está pagando otra persona allí. Vuelve a intentarlo enseguida.',
    en: 'Somebody else is paying there right now. Try again in a moment.',
    zh: '现在有其他人正在那里付款，请稍后再试。',
    ca: "Ara mateix hi està pagant una altra persona. Torna-ho a provar d'aquí a un moment.",
  },
  payment_device_gave_back: {
    es: 'No se ha pagado en el otro dispositivo',
    en: 'It was not paid on the other device',
    zh: '未在其他设备上付款',
    ca: "No s'ha pagat a l'altre dispositiu",
  },
  payment_device_settings: { es: 'Ajustes', en: 'Settings', zh: '设置', ca: 'Configuració' },
} satisfies Texts;
