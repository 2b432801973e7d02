import { orderRecords } from './orders/orderRecords';
import { serviceSteps } from './services/serviceSteps';
import type { Texts } from './Texts';

const paidMeanwhile = {
  es: 'Este pedido ya está pagado.',
  en: 'This order has been paid already.',
  zh: '此订单已付款。',
  ca: 'Aquesta comanda ja està pagada.',
};
const chargeOfOther = {
  es: 'Este cobro con tarjeta ya ha pagado otra cosa. Búscalo en los cobros antes de volver a cobrar.',
  en: 'This card payment has paid for something else. Look it up among the payments before you charge again.',
  zh: '这笔刷卡已用于支付其他款项。再次收款前，请先在收款记录中查找。',
  ca: 'Aquest cobrament amb targeta ja ha pagat una altra cosa. Busca’l als cobraments abans de tornar a cobrar.',
};
const nothingChosen = {
  es: 'Elige primero qué se devuelve.',
  en: 'Choose first what is refunded.',
  zh: '请先选择要退款的内容。',
  ca: 'Tria primer què es torna.',
};
const noLines = {
  es: 'Añade al menos una línea.',
  en: 'Add at least one line.',
  zh: '请至少添加一行。',
  ca: 'Afegeix almenys una línia.',
};
const issueFirst = {
  es: 'Emite primero la factura.',
  en: 'Issue the invoice first.',
  zh: '请先开具发票。',
  ca: 'Emet primer la factura.',
};

const unreadablePicture = {
  es: 'Este archivo no se puede leer. Elige una foto en JPEG o PNG.',
  en: 'This file cannot be read. Choose a photo in JPEG or PNG.',
  zh: '无法读取此文件，请选择 JPEG 或 PNG 图片。',
  ca: 'Aquest fitxer no es pot llegir. Tria una foto en JPEG o PNG.',
};

/** What the server refuses, by reference, wherever a screen has no better words for it. */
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
    es: 'Este pedido ya se ha devuelto: no queda nada por cobrar.',
    en: 'This order has been refunded: there is nothing left to pay.',
    zh: '此订单已退款，无需再付款。',
    ca: "Aquesta comanda ja s'ha tornat: no queda res per cobrar.",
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
  'subscription_subscriber/canceled': {
    es: 'Esta membresía ya ha terminado. Para seguir, hay que empezar una nueva.',
    en: 'This membership has ended. Start a new one to go on.',
    zh: '此会员已结束，如需继续请重新办理。',
    ca: "Aquesta subscripció ja s'ha acabat. Per continuar, cal començar-ne una de nova.",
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

  // The team
  'business_user/administrator': {
    es: 'Quien administra el negocio no puede dejarlo.',
    en: 'Whoever administers the business cannot leave it.',
    zh: '店铺管理员无法退出团队。',
    ca: 'Qui administra el negoci no el pot deixar.',
  },

  // Anywhere
  'request/not_found': {
    es: 'Esto ya no está aquí. Puede que alguien lo haya quitado.',
    en: 'This is no longer here. Somebody may have removed it.',
    zh: '此内容已不在这里，可能已被其他人移除。',
    ca: 'Això ja no és aquí. Potser algú ho ha tret.',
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
