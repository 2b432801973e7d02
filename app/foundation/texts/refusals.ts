/*
 * Turns the reference of a refused request into a sentence in Spanish, English, Chinese and
 * Catalan, often with what to do next. A reference is a group and a reason with a slash between
 * them, such as `table/not_free`, which is why the keys are quoted. Sentences for repeated use
 * stand first as constants, and three about appointments are borrowed from `orderRecords` and
 * `serviceSteps`. Those are read while this module loads, so neither module may import `refusals`
 * as a value in turn: the read could then come before they are ready. A reference that is not
 * listed gives `undefined`.
 */
import { orderRecords } from './orders/orderRecords';
import { serviceSteps } from './services/serviceSteps';
import type { Texts } from './Texts';

/**
 * For an order that is paid in full, used under `payment/paid`. Two neighbors must stay apart from
 * it: `payment/amount_exceeds_due` is for an amount above what is left, and
 * `payment/collect_order_refunded` for money that was paid and then given back. Like the constants
 * below, it has no type of its own; its shape is checked where it is put into `refusals`, so a
 * mistake made here is reported there. These constants also hold no placeholders, so they read
 * correctly whatever details come with a refusal.
 */
const paidMeanwhile = {
  es: 'Este pedido ya está pagado.',
  en: 'This order has been paid already.',
  zh: '此订单已付款。',
  ca: 'Aquesta comanda ja està pagada.',
};
/**
 * Shared by `payment/charge_of_other_order` and `invoice/charge_of_other`, so it says "something
 * else" and names neither an order nor an invoice. The advice to look the payment up first is the
 * part to keep in any new wording: the card has been charged already, and charging again at once
 * could take the customer's money twice.
 */
const chargeOfOther = {
  es: 'Este cobro con tarjeta ya ha pagado otra cosa. Búscalo en los cobros antes de volver a cobrar.',
  en: 'This card payment has paid for something else. Look it up among the payments before you charge again.',
  zh: '这笔刷卡已用于支付其他款项。再次收款前，请先在收款记录中查找。',
  ca: 'Aquest cobrament amb targeta ja ha pagat una altra cosa. Busca’l als cobraments abans de tornar a cobrar.',
};
/**
 * Used under `order_refund/empty`, when a refund is asked for with nothing in it. It tells the
 * reader to choose and does not say that nothing is left; that case has its own words,
 * `refund_nothing_left` in `refund` for an order and `transaction/not_refundable` below for a
 * payment.
 */
const nothingChosen = {
  es: 'Elige primero qué se devuelve.',
  en: 'Choose first what is refunded.',
  zh: '请先选择要退款的内容。',
  ca: 'Tria primer què es torna.',
};
/**
 * Shared by `inventory/empty` and `document/empty`, so it speaks of a "line" and not of goods,
 * which suits a stock movement as well as an invoice. The ending `/empty` alone does not lead to
 * this text: `order_refund/empty` and `payout/empty` mean other things and have other sentences.
 * Once there are lines, `document/title` and `document/quantity` cover what is missing within
 * them.
 */
const noLines = {
  es: 'Añade al menos una línea.',
  en: 'Add at least one line.',
  zh: '请至少添加一行。',
  ca: 'Afegeix almenys una línia.',
};
/**
 * Shared by `invoice/draft` and `tax_receipt/not_issued`: both are cured by the same step, so the
 * text names that step and not the state of the invoice. It fits invoices only. A tax receipt held
 * back because an order is not paid or completed has its own text, `tax_receipt/unpaid`.
 */
const issueFirst = {
  es: 'Emite primero la factura.',
  en: 'Issue the invoice first.',
  zh: '请先开具发票。',
  ca: 'Emet primer la factura.',
};

/**
 * One sentence for five references: `event/cover`, `media/unknown_type`, `media/unreadable`,
 * `request/not_a_picture` and `request/unreadable_picture`. Whatever went wrong with the file, the
 * reader's way out is the same, another photo. Since JPEG and PNG are named in each language, a
 * change in the formats that are taken has to be made here four times, and it then reaches all
 * five references. `media/too_large` stays separate because its cure is a smaller file, and a
 * certificate that cannot be read has its own text too.
 */
const unreadablePicture = {
  es: 'Este archivo no se puede leer. Elige una foto en JPEG o PNG.',
  en: 'This file cannot be read. Choose a photo in JPEG or PNG.',
  zh: '无法读取此文件，请选择 JPEG 或 PNG 图片。',
  ca: 'Aquest fitxer no es pot llegir. Tria una foto en JPEG o PNG.',
};

/**
 * Shared by `event/whole` and `reservation_space/whole`, for a value such as 2.5 where only 2 or 3
 * makes sense. It does not say which field is meant, so a screen with several numbers has to show
 * that itself. It gives no smallest or largest value either; limits for a reservation space have
 * their own texts, such as `reservation_space/party` for a smallest party of 6 beside a largest of
 * 4.
 */
const wholeNumber = {
  es: 'Escribe un número entero, sin decimales.',
  en: 'Use a whole number.',
  zh: '请填写整数。',
  ca: 'Escriu un nombre enter, sense decimals.',
};
/**
 * Shared by `schedule/order` and `event/order`. In these two references "order" means which time
 * comes first, not a purchase, unlike the group `order/` and `event/order_fixed`, which is about
 * tickets sold together. The words ask for an end after the start, so an end at the very same time
 * does not meet them: from 10:00 to 10:00 is as wrong as from 10:00 to 9:00. Ranges of numbers
 * have a separate sentence in `tax_receipt/sequence_end`.
 */
const endFirst = {
  es: 'El final tiene que ser después del comienzo.',
  en: 'The end has to come after the start.',
  zh: '结束时间须晚于开始时间。',
  ca: 'El final ha de ser després del començament.',
};
/**
 * Shared by `schedule/time_missing`, `event/time_missing` and `reservation/time`; the last has no
 * `_missing` in its name but gets the same words. The text asks for day and time together, so it
 * holds whether one of them or both are absent. It is for a time not given, while `endFirst` is
 * for two times that are given but the wrong way round.
 */
const timeMissing = {
  es: 'Elige el día y la hora.',
  en: 'Choose the day and the time.',
  zh: '请选择日期和时间。',
  ca: 'Tria el dia i l’hora.',
};

/** What the server refuses, by reference, wherever a screen has no better words for it. Its details take the place of `%name%`. */
export const refusals = {
  'auth/forbidden': {
    es: 'No tienes permiso para esto. Pídeselo a un responsable.',
    en: 'You are not allowed to do this. Ask a manager.',
    zh: '您没有此操作的权限，请联系经理。',
    ca: 'No tens permís per a això. Demana-ho a un responsable.',
  },

  // Paying
  'payment/paid': paidMeanwhile,
  'payment/amount_exceeds_due': {
    es: 'Es más de lo que queda por pagar. Comprueba el importe.',
    en: 'That is more than is left to pay. Check the amount.',
    zh: '金额超过未付余额，请核对。',
    ca: "És més del que queda per pagar. Comprova l'import.",
  },
  'payment/change': {
    es: 'El cambio es mayor que el efectivo recibido. Comprueba los importes.',
    en: 'The change is more than the cash received. Check the amounts.',
    zh: '找零超过收到的现金，请核对金额。',
    ca: "El canvi és més gran que l'efectiu rebut. Comprova els imports.",
  },
  'payment/handed_over': {
    es: 'Este pedido se está cobrando en otro dispositivo. Termina allí o cancela el cobro.',
    en: 'Another device is taking the payment for this order. Finish it there, or cancel it.',
    zh: '另一台设备正在为此订单收款。请在那里完成或取消。',
    ca: "Aquesta comanda s'està cobrant en un altre dispositiu. Acaba allà o cancel·la el cobrament.",
  },
  'payment/charge_of_other_order': chargeOfOther,
  'invoice/charge_of_other': chargeOfOther,
  'payment/collect_order_refunded': {
    es: 'Esto ya se pagó y se devolvió: no queda nada por cobrar.',
    en: 'This was paid and given back: there is nothing left to pay.',
    zh: '这笔钱付过后已退款，无需再付款。',
    ca: 'Això ja es va pagar i es va tornar: no queda res per cobrar.',
  },
  'platform_card/insufficient_balance': {
    es: 'La tarjeta regalo no tiene saldo suficiente. Cobra el resto de otra forma.',
    en: 'There is not enough on the gift card. Take the rest in another way.',
    zh: '礼品卡余额不足，其余金额请用其他方式收取。',
    ca: "La targeta regal no té prou saldo. Cobra la resta d'una altra manera.",
  },
  'loyalty/points': {
    es: 'El cliente no tiene puntos suficientes.',
    en: 'The customer does not have enough points.',
    zh: '顾客的积分不足。',
    ca: 'El client no té prou punts.',
  },
  'order/split_amount': {
    es: 'Las cuentas no suman lo que queda por pagar. Revisa los importes.',
    en: 'The bills do not add up to what is left to pay. Check the amounts.',
    zh: '各账单金额与未付余额不符，请核对。',
    ca: 'Els comptes no sumen el que queda per pagar. Revisa els imports.',
  },
  'order/payment_split': {
    es: 'El pago de este pedido ya está dividido. Cobra cada cuenta por separado.',
    en: 'The payment of this order is split already. Take each bill by itself.',
    zh: '此订单已分账，请逐张账单收款。',
    ca: "El pagament d'aquesta comanda ja està dividit. Cobra cada compte per separat.",
  },
  'order/too_many': {
    es: 'Son demasiadas unidades para un solo pedido: caben %most%.',
    en: 'That is too many for one order: %most% is the most.',
    zh: '单个订单数量过多，最多 %most%。',
    ca: 'Són massa unitats per a una sola comanda: hi caben %most%.',
  },
  'order/quantity': {
    es: 'Hay una línea con cantidad cero. Quítala o pon cuántas son.',
    en: 'One line has a quantity of zero. Remove it, or say how many.',
    zh: '有一行数量为零，请删除或填写数量。',
    ca: 'Hi ha una línia amb quantitat zero. Treu-la o posa quantes en són.',
  },
  'processor/not_connected': {
    es: 'Aquí no hay conexión con el procesador de tarjetas.',
    en: 'The card processor is not connected here.',
    zh: '此处未连接银行卡处理商。',
    ca: 'Aquí no hi ha connexió amb el processador de targetes.',
  },

  // Giving money back
  'platform_card/used': {
    es: 'Una tarjeta regalo o un cupón de este pedido ya se ha usado, así que su dinero no se puede devolver.',
    en: 'A gift card or coupon from this order has been used, so its money cannot be given back.',
    zh: '这张订单里的礼品卡或优惠券已被使用，因此不能退款。',
    ca: "Una targeta regal o un cupó d'aquesta comanda ja s'ha fet servir, així que els diners no es poden tornar.",
  },
  'transaction/not_voidable': {
    es: 'Este cobro ya no se puede anular. Mira si ya se ha anulado o devuelto.',
    en: 'This payment can no longer be voided. See whether it was voided or refunded already.',
    zh: '这笔收款已无法撤销。请查看是否已撤销或退款。',
    ca: "Aquest cobrament ja no es pot anul·lar. Mira si ja s'ha anul·lat o tornat.",
  },
  'transaction/settled': {
    es: 'El lote de este cobro ya está cerrado. Devuelve el dinero en lugar de anularlo.',
    en: 'The batch of this payment is closed. Refund it instead.',
    zh: '这笔收款的批次已结算，请改为退款。',
    ca: "El lot d'aquest cobrament ja està tancat. Torna els diners en lloc d'anul·lar-lo.",
  },
  'transaction/not_refundable': {
    es: 'De este cobro no queda nada por devolver.',
    en: 'Nothing is left to refund of this payment.',
    zh: '这笔收款已没有可退金额。',
    ca: "D'aquest cobrament no queda res per tornar.",
  },
  'transaction/refund_amount': {
    es: 'Es más de lo que queda por devolver de este cobro. Comprueba el importe.',
    en: 'That is more than is left to refund of this payment. Check the amount.',
    zh: '金额超过这笔收款的可退余额，请核对。',
    ca: "És més del que queda per tornar d'aquest cobrament. Comprova l'import.",
  },
  'transaction/tip_not_adjustable': {
    es: 'La propina de este cobro ya no se puede cambiar.',
    en: 'The tip of this payment can no longer be changed.',
    zh: '这笔收款的小费已无法修改。',
    ca: "La propina d'aquest cobrament ja no es pot canviar.",
  },
  'order_refund/empty': nothingChosen,
  'order_refund/item': {
    es: 'Este artículo solo se devuelve desde su venta. Búscala en los pedidos.',
    en: 'This item is refunded only from its sale. Look for it among the orders.',
    zh: '此商品只能从原订单退款，请在订单中查找。',
    ca: 'Aquest article només es torna des de la seva venda. Busca-la a les comandes.',
  },
  'order_refund/canceled': {
    es: 'Este reembolso se ha cancelado. Empieza uno nuevo.',
    en: 'This refund was canceled. Start a new one.',
    zh: '这笔退款已取消，请重新开始。',
    ca: "Aquest reemborsament s'ha cancel·lat. Comença'n un de nou.",
  },

  // Orders and tables
  'order/canceled': {
    es: 'Este pedido se ha cancelado.',
    en: 'This order was canceled.',
    zh: '此订单已取消。',
    ca: "Aquesta comanda s'ha cancel·lat.",
  },
  'order/not_editable': {
    es: 'Este pedido ya no se puede cambiar. Mira cómo está ahora.',
    en: 'This order can no longer be changed. See how it stands now.',
    zh: '此订单已无法更改，请查看其当前状态。',
    ca: 'Aquesta comanda ja no es pot canviar. Mira com està ara.',
  },
  'order/changed_meanwhile': {
    es: 'Otra persona ha cambiado este pedido mientras tanto. Vuelve a abrirlo.',
    en: 'Somebody else has changed this order meanwhile. Open it again.',
    zh: '其他人已更改此订单，请重新打开。',
    ca: 'Algú altre ha canviat aquesta comanda mentrestant. Torna-la a obrir.',
  },
  'order/decided': {
    es: 'Otra persona ya ha respondido a este pedido.',
    en: 'Somebody else has answered this order already.',
    zh: '其他人已处理此订单。',
    ca: 'Algú altre ja ha respost a aquesta comanda.',
  },
  'order/assigned': {
    es: 'Este pedido es de otra persona.',
    en: 'This order belongs to somebody else.',
    zh: '此订单属于其他人。',
    ca: "Aquesta comanda és d'una altra persona.",
  },
  'order/sold_out': {
    es: 'Algo de este pedido se ha agotado. Quítalo y vuelve a intentarlo.',
    en: 'Something in this order has run out. Take it off and try again.',
    zh: '订单中有商品已售罄，请移除后重试。',
    ca: "Alguna cosa d'aquesta comanda s'ha esgotat. Treu-la i torna-ho a provar.",
  },
  'order/address_missing': {
    es: 'Falta la dirección a la que hay que ir. Añádela al pedido.',
    en: 'The address to go to is missing. Add it to the order.',
    zh: '缺少上门地址，请在订单中填写。',
    ca: "Falta l'adreça on cal anar. Afegeix-la a la comanda.",
  },
  'table/same': {
    es: 'Ya están en esta mesa. Elige otra.',
    en: 'They sit at this table already. Choose another one.',
    zh: '客人已在此桌，请选择其他餐桌。',
    ca: "Ja són en aquesta taula. Tria'n una altra.",
  },
  'table/not_free': {
    es: 'Esta mesa no está libre. Elige otra.',
    en: 'This table is not free. Choose another one.',
    zh: '此桌不可用，请选择其他餐桌。',
    ca: "Aquesta taula no està lliure. Tria'n una altra.",
  },
  'table/session_closed': {
    es: 'Estos comensales ya se han ido.',
    en: 'These guests have left the table.',
    zh: '这桌客人已离开。',
    ca: 'Aquests comensals ja han marxat.',
  },
  'task/taken': {
    es: 'Otra persona ya lo está preparando.',
    en: 'Somebody else has begun it already.',
    zh: '其他人已开始制作。',
    ca: 'Algú altre ja ho està preparant.',
  },

  // Gift cards and memberships
  'platform_card/holds_money': {
    es: 'Esta tarjeta aún tiene saldo. Bloquéala en lugar de eliminarla.',
    en: 'There is still money on this card. Block it instead of deleting it.',
    zh: '此卡仍有余额，请改为锁定，不要删除。',
    ca: "Aquesta targeta encara té saldo. Bloqueja-la en lloc d'eliminar-la.",
  },
  'platform_card/frozen': {
    es: 'Esta tarjeta está congelada.',
    en: 'This card is frozen.',
    zh: '此卡已冻结。',
    ca: 'Aquesta targeta està congelada.',
  },
  'platform_card/blocked': {
    es: 'Esta tarjeta está bloqueada.',
    en: 'This card is blocked.',
    zh: '此卡已锁定。',
    ca: 'Aquesta targeta està bloquejada.',
  },
  'platform_card/inactive': {
    es: 'Esta tarjeta no está activa: no está pagada, o ya se ha usado o devuelto.',
    en: 'This card is not active: it is unpaid, used up or refunded.',
    zh: '此卡未激活：尚未付款、已用完或已退款。',
    ca: "Aquesta targeta no està activa: no està pagada, o ja s'ha fet servir o retornat.",
  },
  'platform_card/assigned': {
    es: 'Esta tarjeta ya es de otra persona.',
    en: 'This card belongs to somebody else already.',
    zh: '此卡已属于其他人。',
    ca: "Aquesta targeta ja és d'una altra persona.",
  },
  'subscription_subscriber/vehicle': {
    es: 'Esta membresía es para un vehículo del cliente. Elige uno.',
    en: 'This membership is for a vehicle of the customer. Choose one.',
    zh: '此会员须绑定顾客的车辆，请选择一辆。',
    ca: "Aquesta subscripció és per a un vehicle del client. Tria'n un.",
  },
  'subscription_subscriber/begun': {
    es: 'Parte de esta cuota ya está cobrada en el pedido %order%. Cobra allí el resto.',
    en: 'Order %order% has taken a part of this fee already. Take the rest there.',
    zh: '订单 %order% 已收取部分会费，请在该订单中收取余款。',
    ca: 'Una part d’aquesta quota ja està cobrada a la comanda %order%. Cobra-hi la resta.',
  },
  'subscription_subscriber/canceled': {
    es: 'Esta membresía ya ha terminado. Para seguir, hay que empezar una nueva.',
    en: 'This membership has ended. Start a new one to go on.',
    zh: '此会员已结束，如需继续请重新办理。',
    ca: "Aquesta subscripció ja s'ha acabat. Per continuar, cal començar-ne una de nova.",
  },
  'subscription_subscriber/replaced': {
    es: 'Esta membresía se cambió por «%plan%». Para conservarla, da de baja primero la nueva.',
    en: 'This membership was changed to “%plan%”. To keep it, end the new one first.',
    zh: '此会员已更换为“%plan%”。如需保留，请先终止新的会员。',
    ca: 'Aquesta subscripció es va canviar per «%plan%». Per conservar-la, dona de baixa primer la nova.',
  },
  'subscription_subscriber/status': {
    es: 'Solo se puede pausar una membresía activa y al día.',
    en: 'Only a membership that is active and paid can be paused.',
    zh: '只有有效且已付费的会员才能暂停。',
    ca: 'Només es pot posar en pausa una subscripció activa i al corrent de pagament.',
  },
  'subscription_subscriber/date': {
    es: 'Elige un día a partir de mañana.',
    en: 'Choose a day from tomorrow on.',
    zh: '请选择明天或之后的日期。',
    ca: 'Tria un dia a partir de demà.',
  },
  'subscription_recovery/answered': {
    es: 'Otra persona ya ha respondido a esta solicitud.',
    en: 'Somebody else has answered this request already.',
    zh: '其他人已处理此请求。',
    ca: 'Algú altre ja ha respost a aquesta sol·licitud.',
  },
  'platform_card/amount': {
    es: 'Escribe el importe de la tarjeta regalo.',
    en: 'Type the amount of the gift card.',
    zh: '请填写礼品卡金额。',
    ca: 'Escriu l’import de la targeta regal.',
  },
  'platform_card/quantity': {
    es: 'Puedes crear de 1 a %most% tarjetas a la vez.',
    en: 'You can make 1 to %most% cards at a time.',
    zh: '每次可制作 1 至 %most% 张卡。',
    ca: 'Pots crear d’1 a %most% targetes alhora.',
  },

  // Appointments
  'order/service_running': orderRecords.order_error_service_running,
  'order/service_overlap_error': orderRecords.order_error_service_overlaps,
  'order/service_priority': serviceSteps.service_start_priority,
  'order/service_status': {
    es: 'Otra persona ha cambiado esta cita mientras tanto. Vuelve a abrirla.',
    en: 'Somebody else has changed this appointment meanwhile. Open it again.',
    zh: '其他人已更改此预约，请重新打开。',
    ca: 'Algú altre ha canviat aquesta cita mentrestant. Torna-la a obrir.',
  },
  'order/service_professional': {
    es: 'Esta persona ya no trabaja aquí. Elige otra para la cita.',
    en: 'This person no longer works here. Choose somebody else for the appointment.',
    zh: '此人已不在本店工作，请为预约选择其他人。',
    ca: "Aquesta persona ja no treballa aquí. Tria'n una altra per a la cita.",
  },
  'order/service_split': {
    es: 'Una cita no se puede repartir entre varios pedidos. Divide el pago.',
    en: 'An appointment cannot be shared among orders. Split the payment instead.',
    zh: '一个预约不能拆到多张订单，请改为分开付款。',
    ca: 'Una cita no es pot repartir entre diverses comandes. Divideix el pagament.',
  },
  'user/missing_phone': {
    es: 'Para reservar aquí hace falta un teléfono. Añádelo en tu perfil.',
    en: 'To book here you need a phone number. Add it to your profile.',
    zh: '在此预约需要电话号码，请在个人资料中添加。',
    ca: 'Per reservar aquí cal un telèfon. Afegeix-lo al teu perfil.',
  },
  'user/phone_not_verified': {
    es: 'Para reservar aquí, confirma antes tu teléfono en tu perfil.',
    en: 'To book here, confirm your phone number in your profile first.',
    zh: '在此预约前，请先在个人资料中验证电话号码。',
    ca: 'Per reservar aquí, confirma abans el teu telèfon al perfil.',
  },
  'schedule/order': endFirst,
  'event/order': endFirst,
  'schedule/time_missing': timeMissing,
  'event/time_missing': timeMissing,
  'reservation/time': timeMissing,
  'event/whole': wholeNumber,
  'reservation_space/whole': wholeNumber,
  'event/cover': unreadablePicture,
  'reservation_space/party': {
    es: 'El grupo más pequeño no puede ser mayor que el más grande.',
    en: 'The smallest party cannot be larger than the largest.',
    zh: '最少人数不能超过最多人数。',
    ca: 'El grup més petit no pot ser més gran que el més gran.',
  },
  'reservation_space/interval': {
    es: 'Entre una hora y la siguiente tiene que haber al menos %minutes% minutos.',
    en: 'There must be at least %minutes% minutes between two times.',
    zh: '两个时段之间至少间隔 %minutes% 分钟。',
    ca: 'Entre una hora i la següent hi ha d’haver almenys %minutes% minuts.',
  },
  'fulfillment/colleague': {
    es: 'Esta persona ya no está en el equipo. Elige otra.',
    en: 'This person is no longer on the team. Choose somebody else.',
    zh: '此人已不在团队中，请选择其他人。',
    ca: 'Aquesta persona ja no és a l’equip. Tria’n una altra.',
  },

  // Stock
  'inventory/of_order': {
    es: 'Este movimiento viene de un pedido. Cámbialo en el pedido.',
    en: 'This movement comes from an order. Change it there.',
    zh: '此库存变动来自订单，请在订单中更改。',
    ca: "Aquest moviment ve d'una comanda. Canvia'l a la comanda.",
  },
  'inventory/of_invoice': {
    es: 'Este movimiento viene de una factura. Cámbialo en la factura.',
    en: 'This movement comes from an invoice. Change it there.',
    zh: '此库存变动来自发票，请在发票中更改。',
    ca: "Aquest moviment ve d'una factura. Canvia'l a la factura.",
  },
  'inventory/of_expense': {
    es: 'Este movimiento viene de un gasto. Cámbialo en el gasto.',
    en: 'This movement comes from an expense. Change it there.',
    zh: '此库存变动来自支出，请在支出中更改。',
    ca: "Aquest moviment ve d'una despesa. Canvia'l a la despesa.",
  },
  'inventory/place_gone': {
    es: 'El almacén de este documento ya no existe.',
    en: 'The warehouse of this document is there no more.',
    zh: '此单据的仓库已不存在。',
    ca: "El magatzem d'aquest document ja no existeix.",
  },
  'inventory/transfer': {
    es: 'Elige dos lugares distintos: de dónde sale y adónde va.',
    en: 'Choose two different places: where it leaves and where it goes.',
    zh: '请选择两个不同的位置：调出处和调入处。',
    ca: "Tria dos llocs diferents: d'on surt i on va.",
  },
  'inventory/empty': noLines,
  'catalog/recipe_circle': {
    es: 'Un artículo no puede ser ingrediente de sí mismo. Revisa la receta.',
    en: 'An item cannot be an ingredient of itself. Check the recipe.',
    zh: '商品不能是自身的原料，请检查配方。',
    ca: "Un article no pot ser ingredient d'ell mateix. Revisa la recepta.",
  },

  // Documents
  'document/empty': noLines,
  'document/title': {
    es: 'Escribe qué es cada línea.',
    en: 'Say what each line is.',
    zh: '请填写每一行的内容。',
    ca: 'Escriu què és cada línia.',
  },
  'document/quantity': {
    es: 'Escribe la cantidad de cada línea.',
    en: 'Type the quantity of each line.',
    zh: '请填写每一行的数量。',
    ca: 'Escriu la quantitat de cada línia.',
  },
  'document/status': {
    es: 'Otra persona ha cambiado este documento mientras tanto. Vuelve a abrirlo.',
    en: 'Somebody else has changed this document meanwhile. Open it again.',
    zh: '其他人已更改此单据，请重新打开。',
    ca: 'Algú altre ha canviat aquest document mentrestant. Torna-lo a obrir.',
  },
  'invoice/draft': issueFirst,
  'tax_receipt/not_issued': issueFirst,
  'invoice/customer': {
    es: 'Elige el cliente de la factura.',
    en: 'Choose the customer of the invoice.',
    zh: '请选择发票的客户。',
    ca: 'Tria el client de la factura.',
  },
  'tax_receipt/unpaid': {
    es: 'Cobra y completa el pedido antes de dar el comprobante fiscal.',
    en: 'Take the payment and complete the order before giving a tax receipt.',
    zh: '请先收款并完成订单，再开具税务凭证。',
    ca: 'Cobra i completa la comanda abans de donar el comprovant fiscal.',
  },
  'tax_receipt/profile_missing': {
    es: 'Elige primero a nombre de quién va el comprobante fiscal.',
    en: 'Choose first in whose name the tax receipt is.',
    zh: '请先选择税务凭证的抬头。',
    ca: 'Tria primer a nom de qui va el comprovant fiscal.',
  },
  'tax_office/not_connected': {
    es: 'Aquí no hay conexión con Hacienda.',
    en: 'The tax office is not connected here.',
    zh: '此处未连接税务局。',
    ca: 'Aquí no hi ha connexió amb Hisenda.',
  },
  'tax_receipt/paper_only': {
    es: 'Aquí no hay conexión con la DGII, así que aún no puedes dar e-NCF. Añade una numeración en papel, como B01 o B02.',
    en: 'The DGII is not connected here, so you cannot give e-NCFs yet. Add numbers on paper, such as B01 or B02.',
    zh: '此处未连接 DGII，暂时无法开具 e-NCF。请添加纸质编号，例如 B01 或 B02。',
    ca: 'Aquí no hi ha connexió amb la DGII, així que encara no pots donar e-NCF. Afegeix una numeració en paper, com ara B01 o B02.',
  },
  'tax_receipt/number_given': {
    es: 'Este número ya se ha usado. El siguiente libre es %next%.',
    en: 'This number was given already. The next free one is %next%.',
    zh: '此编号已使用，下一个可用编号为 %next%。',
    ca: 'Aquest número ja s’ha fet servir. El següent lliure és %next%.',
  },
  'tax_receipt/other_type': {
    es: 'Este número es de otro tipo de comprobante.',
    en: 'This number belongs to another type of receipt.',
    zh: '此编号属于其他类型的凭证。',
    ca: 'Aquest número és d’un altre tipus de comprovant.',
  },
  'tax_receipt/sequence_end': {
    es: 'El último número tiene que ser mayor que el primero.',
    en: 'The last number has to come after the first.',
    zh: '最后一个编号须大于第一个。',
    ca: 'L’últim número ha de ser més gran que el primer.',
  },
  'tax_receipt/certificate_password': {
    es: 'La contraseña no abre este certificado.',
    en: 'The password does not open this certificate.',
    zh: '密码无法打开此证书。',
    ca: 'La contrasenya no obre aquest certificat.',
  },
  'tax_receipt/certificate_unreadable': {
    es: 'Este archivo no es un certificado con su clave. Elige el que acaba en .p12 o .pfx.',
    en: 'This file is no certificate with its key. Choose the one that ends in .p12 or .pfx.',
    zh: '此文件不是带密钥的证书，请选择 .p12 或 .pfx 文件。',
    ca: 'Aquest fitxer no és un certificat amb la seva clau. Tria el que acaba en .p12 o .pfx.',
  },
  'tax_receipt/certificate_over': {
    es: 'Este certificado ha caducado. Elige uno que esté en vigor.',
    en: 'This certificate has run out. Choose one that is valid.',
    zh: '此证书已过期，请选择有效的证书。',
    ca: 'Aquest certificat ha caducat. Tria’n un que sigui vigent.',
  },
  'verifactu/country': {
    es: 'VeriFactu es para negocios de España. Comprueba la dirección del negocio.',
    en: 'VeriFactu is for businesses in Spain. Check the address of the business.',
    zh: 'VeriFactu 仅适用于西班牙的商家，请检查店铺地址。',
    ca: 'VeriFactu és per a negocis d’Espanya. Comprova l’adreça del negoci.',
  },
  'verifactu/credential': {
    es: 'Falta el certificado. Súbelo antes de seguir.',
    en: 'The certificate is missing. Upload it before you go on.',
    zh: '缺少证书，请先上传。',
    ca: 'Falta el certificat. Puja’l abans de continuar.',
  },
  'verifactu/series_number': {
    es: 'Una de estas series ya ha llegado más lejos. Pon un número que no se haya usado.',
    en: 'One of these series has got further already. Use a number that was not given yet.',
    zh: '其中一个系列的编号已用过，请填写未使用的编号。',
    ca: 'Una d’aquestes sèries ja ha arribat més lluny. Posa un número que no s’hagi fet servir.',
  },
  'verifactu/series_same': {
    es: 'Cada serie necesita un código distinto.',
    en: 'Each series needs a code of its own.',
    zh: '每个系列需要不同的代码。',
    ca: 'Cada sèrie necessita un codi diferent.',
  },
  'verifactu/replaced': {
    es: 'Este ticket ya tiene una factura en su lugar. Corrige la factura.',
    en: 'An invoice has taken the place of this ticket. Correct the invoice.',
    zh: '此小票已由发票替代，请更正该发票。',
    ca: 'Aquest tiquet ja té una factura al seu lloc. Corregeix la factura.',
  },
  'verifactu/buyer': {
    es: 'Al cliente de esta factura le falta el NIF. Añádelo a su ficha.',
    en: 'The customer of this invoice needs a tax number. Add it to the customer.',
    zh: '此发票的客户缺少税号，请在客户资料中添加。',
    ca: 'Al client d’aquesta factura li falta el NIF. Afegeix-lo a la seva fitxa.',
  },
  'verifactu/ended': {
    es: 'Esta venta está anulada y ya no se puede corregir.',
    en: 'This sale was called off and can no longer be corrected.',
    zh: '此销售已作废，无法再更正。',
    ca: 'Aquesta venda està anul·lada i ja no es pot corregir.',
  },
  'event/order_fixed': {
    es: 'Estas entradas se vendieron en un mismo pedido. Para devolverlas, cancela el pedido.',
    en: 'These tickets were sold in one order. Cancel the order to give them back.',
    zh: '这些门票在同一订单中售出。如需退票，请取消该订单。',
    ca: 'Aquestes entrades es van vendre en una mateixa comanda. Per tornar-les, cancel·la la comanda.',
  },

  // Money and its accounts
  'payout/amount': {
    es: 'Es más de lo que queda por pagar. Puede que alguien ya lo haya pagado: vuelve a abrir la página.',
    en: 'That is more than is still owed. Somebody may have paid it already: open the page again.',
    zh: '金额超过待付余额。可能已有人支付，请重新打开此页。',
    ca: 'És més del que queda per pagar. Potser algú ja ho ha pagat: torna a obrir la pàgina.',
  },
  'payout/empty': {
    es: 'No queda nada por pagar.',
    en: 'There is nothing left to pay out.',
    zh: '没有待付款项。',
    ca: 'No queda res per pagar.',
  },
  'finance/closed': {
    es: 'Esta cuenta está cerrada. Elige otra.',
    en: 'This account is closed. Choose another one.',
    zh: '此账户已关闭，请选择其他账户。',
    ca: "Aquest compte està tancat. Tria'n un altre.",
  },
  'finance/same_account': {
    es: 'Elige dos cuentas distintas.',
    en: 'Choose two different accounts.',
    zh: '请选择两个不同的账户。',
    ca: 'Tria dos comptes diferents.',
  },
  'finance/currency': {
    es: 'Las dos cuentas tienen que ser de la misma moneda.',
    en: 'Both accounts need the same currency.',
    zh: '两个账户的币种必须相同。',
    ca: 'Els dos comptes han de ser de la mateixa moneda.',
  },
  'finance/booked': {
    es: 'Este movimiento viene de un pago. Cámbialo allí.',
    en: 'This entry comes from a payment. Change it there.',
    zh: '此记录来自一笔付款，请在付款处更改。',
    ca: "Aquest moviment ve d'un pagament. Canvia'l allà.",
  },
  'payout/currency': {
    es: 'Paga cada moneda por separado.',
    en: 'Pay each currency by itself.',
    zh: '请按币种分别付款。',
    ca: 'Paga cada moneda per separat.',
  },
  'expense/not_deletable': {
    es: 'Este gasto ya no es un borrador. Cancélalo en lugar de eliminarlo.',
    en: 'This expense is a draft no more. Cancel it instead of deleting it.',
    zh: '此支出已不是草稿，请改为取消。',
    ca: 'Aquesta despesa ja no és un esborrany. Cancel·la-la en lloc d’eliminar-la.',
  },
  'expense/currency': {
    es: 'La cuenta es de otra moneda. Elige otra.',
    en: 'The account is in another currency. Choose another one.',
    zh: '账户币种不同，请选择其他账户。',
    ca: "El compte és d'una altra moneda. Tria'n un altre.",
  },
  'expense/supplier': {
    es: 'Elige de qué proveedor es el gasto.',
    en: 'Choose the supplier of this expense.',
    zh: '请选择此支出的供应商。',
    ca: 'Tria de quin proveïdor és la despesa.',
  },

  // Setting up
  'terminal/type': {
    es: 'Este terminal lo da de alta el procesador de tarjetas. Pídeselo.',
    en: 'The card processor sets up this terminal. Ask them for it.',
    zh: '此终端由银行卡处理商开通，请联系他们。',
    ca: 'Aquest terminal el dona d’alta el processador de targetes. Demana-li.',
  },
  'terminal/processor': {
    es: 'Este terminal solo lo puede quitar el procesador de tarjetas.',
    en: 'Only the card processor can take this terminal away.',
    zh: '此终端只能由银行卡处理商移除。',
    ca: 'Aquest terminal només el pot treure el processador de targetes.',
  },
  'terminal/merchant': {
    es: 'Elige la cuenta en la que entra el dinero de las tarjetas.',
    en: 'Choose the account that card money goes to.',
    zh: '请选择刷卡款项入账的账户。',
    ca: 'Tria el compte on entren els diners de les targetes.',
  },
  'terminal/serial_missing': {
    es: 'Escribe el número de serie del lector.',
    en: 'Type the serial number of the reader.',
    zh: '请填写读卡器的序列号。',
    ca: 'Escriu el número de sèrie del lector.',
  },
  'web_presence/name': {
    es: 'Este nombre es demasiado corto. Pon al menos 3 letras.',
    en: 'This name is too short. Use at least 3 letters.',
    zh: '名称太短，请至少填写 3 个字母。',
    ca: 'Aquest nom és massa curt. Posa-hi almenys 3 lletres.',
  },
  'web_presence/button': {
    es: 'El botón necesita un texto y un enlace, un teléfono o un correo.',
    en: 'The button needs a word and a link, phone number or e-mail.',
    zh: '按钮需要文字以及链接、电话或电子邮箱。',
    ca: 'El botó necessita un text i un enllaç, un telèfon o un correu.',
  },
  'business_owner/ownership': {
    es: 'Entre todos no pueden tener más del 100 %. Revisa los porcentajes.',
    en: 'Together they cannot own more than 100%. Check the shares.',
    zh: '持股比例合计不能超过 100%，请核对。',
    ca: 'Entre tots no poden tenir més del 100 %. Revisa els percentatges.',
  },

  // The team
  'business_user/administrator': {
    es: 'Quien administra el negocio no puede dejarlo.',
    en: 'Whoever administers the business cannot leave it.',
    zh: '店铺管理员无法退出团队。',
    ca: 'Qui administra el negoci no el pot deixar.',
  },
  'business_user/share_wrong': {
    es: 'El reparto va del 0 al 100 %.',
    en: 'A share is between 0 and 100%.',
    zh: '分成须在 0 至 100% 之间。',
    ca: 'El repartiment va del 0 al 100 %.',
  },
  'commission/rate': {
    es: 'Una comisión va del 0 al 100 %.',
    en: 'A commission is between 0 and 100%.',
    zh: '佣金须在 0 至 100% 之间。',
    ca: 'Una comissió va del 0 al 100 %.',
  },
  'commission/target': {
    es: 'Elige un artículo o una categoría, no las dos cosas.',
    en: 'Choose an item or a category, not both.',
    zh: '请选择商品或类别之一。',
    ca: 'Tria un article o una categoria, no totes dues coses.',
  },
  'pin/till_form': {
    es: 'Este PIN tiene 4 cifras.',
    en: 'This PIN has 4 digits.',
    zh: '此 PIN 为 4 位数字。',
    ca: 'Aquest PIN té 4 xifres.',
  },
  'pin/launcher_form': {
    es: 'Este PIN tiene entre 4 y 32 cifras.',
    en: 'This PIN has 4 to 32 digits.',
    zh: '此 PIN 为 4 至 32 位数字。',
    ca: 'Aquest PIN té entre 4 i 32 xifres.',
  },

  // Anywhere
  'request/not_found': {
    es: 'Esto ya no está aquí. Puede que alguien lo haya quitado.',
    en: 'This is no longer here. Somebody may have removed it.',
    zh: '此内容已不在这里，可能已被其他人移除。',
    ca: 'Això ja no és aquí. Potser algú ho ha tret.',
  },
  'server/not_available': {
    es: 'Esto no está disponible aquí.',
    en: 'This is not available here.',
    zh: '此功能在此处不可用。',
    ca: 'Això no està disponible aquí.',
  },
  'request/name_missing': {
    es: 'Escribe un nombre.',
    en: 'Type a name.',
    zh: '请填写名称。',
    ca: 'Escriu un nom.',
  },
  'request/still_needed': {
    es: 'Esto aún se usa en otro sitio. Quítalo primero de allí.',
    en: 'This is still used elsewhere. Take it off there first.',
    zh: '此内容仍在其他地方使用，请先在那里移除。',
    ca: 'Això encara es fa servir en un altre lloc. Treu-ho primer d’allà.',
  },
  'request/invalid_email': {
    es: 'Este correo no es válido. Compruébalo.',
    en: 'This e-mail address is not valid. Check it.',
    zh: '电子邮箱无效，请检查。',
    ca: "Aquest correu no és vàlid. Comprova'l.",
  },
  'request/invalid_phone': {
    es: 'Este teléfono no es válido. Compruébalo.',
    en: 'This phone number is not valid. Check it.',
    zh: '电话号码无效，请检查。',
    ca: "Aquest telèfon no és vàlid. Comprova'l.",
  },
  'auth/too-many-requests': {
    es: 'Demasiados intentos. Espera un rato y vuelve a probar.',
    en: 'Too many tries. Wait a while and try again.',
    zh: '尝试次数过多，请稍后再试。',
    ca: 'Massa intents. Espera una estona i torna-ho a provar.',
  },
  'verification/too_soon': {
    es: 'Espera un minuto antes de pedir otro código.',
    en: 'Wait a minute before you ask for another code.',
    zh: '请等待一分钟后再获取新的验证码。',
    ca: 'Espera un minut abans de demanar un altre codi.',
  },
  'media/too_large': {
    es: 'Este archivo es demasiado grande. Elige uno más pequeño.',
    en: 'This file is too large. Choose a smaller one.',
    zh: '文件过大，请选择较小的文件。',
    ca: "Aquest fitxer és massa gran. Tria'n un de més petit.",
  },
  'media/unknown_type': unreadablePicture,
  'media/unreadable': unreadablePicture,
  'request/not_a_picture': unreadablePicture,
  'request/unreadable_picture': unreadablePicture,
  'customer/no_address': {
    es: 'A este cliente le falta el teléfono o el correo. Añádelo a su ficha.',
    en: 'This customer has no phone number or e-mail for that. Add it to the customer.',
    zh: '该顾客缺少电话或电子邮箱，请在顾客资料中添加。',
    ca: 'A aquest client li falta el telèfon o el correu. Afegeix-lo a la seva fitxa.',
  },
  'customer/general': {
    es: 'El cliente de paso no se puede unir con otros.',
    en: 'The walk-in customer cannot be merged with others.',
    zh: '散客不能与其他顾客合并。',
    ca: 'El client de pas no es pot unir amb altres.',
  },
  'rating/service_status': {
    es: 'Podrás valorar esta cita cuando haya terminado.',
    en: 'You can rate this appointment once it is over.',
    zh: '预约完成后即可评价。',
    ca: 'Podràs valorar aquesta cita quan hagi acabat.',
  },
} satisfies Texts;
