/*
 * Holds the words for giving money back, in Spanish, English, Chinese and Catalan: choosing what
 * returns, choosing how the money goes, looking at one refund, and refunding goods that come
 * without a sale. A refund and its payout are separate steps in these texts, so one can be
 * requested, paid out later or withdrawn before that. `%number%`, `%count%`, `%amount%` and
 * `%code%` are left for the caller to fill, and each has to keep its spelling in all four
 * languages or it would stay visible in one of them.
 */
import type { Texts } from './Texts';

/**
 * `refund_item_chosen` and `refund_items_chosen` start in lower case because a count goes before
 * them: "1 item to refund", "3 items to refund". Chinese uses the same words for both.
 * `refund_payment_open_batch` goes with `transaction/settled` in `refusals`: while the batch is
 * open a whole payment is voided, and once it is closed it is refunded, so the two must not come
 * to contradict each other. Some texts quote labels of other screens, such as “Payments” and
 * “Refunds without the sale”; if such a label is renamed, the quotation has to follow in each
 * language.
 */
export const refund = {
  refund_canceled: { es: 'Retirado', en: 'Withdrawn', zh: '已撤回', ca: 'Retirat' },
  refund_title: { es: 'Reembolso', en: 'Refund', zh: '退款', ca: 'Reemborsament' },
  refund_number: {
    es: 'Reembolso %number%',
    en: 'Refund %number%',
    zh: '退款 %number%',
    ca: 'Reemborsament %number%',
  },
  refund_several: { es: 'Reembolsos', en: 'Refunds', zh: '退款', ca: 'Reemborsaments' },
  refund_not_allowed: {
    es: 'Tu rol no permite devolver dinero. Pídeselo a un responsable.',
    en: 'Your role may not give money back. Ask a manager.',
    zh: '您的角色无权退款，请联系店长。',
    ca: 'El teu rol no permet tornar diners. Demana-ho a un responsable.',
  },

  // Choosing what goes back
  refund_items: { es: 'Devolver artículos', en: 'Refund items', zh: '按商品退款', ca: 'Torna articles' },
  refund_items_text: {
    es: '¿Qué se devuelve de este pedido?',
    en: 'What of this order is being refunded?',
    zh: '这张订单要退哪些？',
    ca: "Què es torna d'aquesta comanda?",
  },
  refund_nothing_left: {
    es: 'Ya se ha devuelto todo',
    en: 'All of it has been refunded',
    zh: '已全部退款',
    ca: "Ja s'ha tornat tot",
  },
  refund_products: { es: 'Artículos', en: 'Items', zh: '商品', ca: 'Articles' },
  refund_services: { es: 'Servicios', en: 'Services', zh: '服务', ca: 'Serveis' },
  refund_left: {
    es: 'Sin devolver: %count%',
    en: '%count% left to refund',
    zh: '还可退 %count%',
    ca: 'Sense tornar: %count%',
  },
  refund_how_many: { es: '¿Cuántos se devuelven?', en: 'How many come back?', zh: '退多少？', ca: 'Quants en tornen?' },
  refund_quantity: { es: 'Se devuelven', en: 'To refund', zh: '退款数量', ca: 'Es tornen' },
  refund_to_stock: { es: 'Vuelve al inventario', en: 'Back to stock', zh: '退回库存', ca: "Torna a l'inventari" },
  refund_damaged: { es: 'Dañado o perdido', en: 'Damaged or lost', zh: '损坏或丢失', ca: 'Fet malbé o perdut' },
  refund_not_completed: {
    es: 'El pedido tiene que estar completado y cobrado antes de devolver nada.',
    en: 'The order has to be completed and paid before anything can be refunded.',
    zh: '订单完成并收款后才能退款。',
    ca: "La comanda ha d'estar completada i cobrada abans de tornar res.",
  },
  refund_more_than_sold: {
    es: 'Una parte ya se ha devuelto. Revisa las cantidades.',
    en: 'Some of this has been refunded already. Check the quantities.',
    zh: '部分商品已退款，请检查数量。',
    ca: "Una part ja s'ha tornat. Revisa les quantitats.",
  },

  // Giving the money back
  refund_method: {
    es: '¿Cómo se devuelve el dinero?',
    en: 'How does the money go back?',
    zh: '以什么方式退款？',
    ca: 'Com es tornen els diners?',
  },
  refund_outstanding: { es: 'Por devolver', en: 'Still to refund', zh: '待退金额', ca: 'Per tornar' },
  refund_in_cash: {
    es: 'Devolver %amount% en efectivo',
    en: 'Give back %amount% in cash',
    zh: '以现金退还 %amount%',
    ca: 'Torna %amount% en efectiu',
  },
  refund_in_cash_text: {
    es: 'Del cajón, ahora mismo',
    en: 'Out of the drawer, now',
    zh: '立即从钱箱退还',
    ca: 'Del calaix, ara mateix',
  },
  refund_in_cash_benefits: {
    es: 'Lo pagado con ayudas para alimentos solo vuelve a su tarjeta',
    en: 'What food benefits have paid goes back to their card only',
    zh: '食品补助支付的部分只能退回原补助卡',
    ca: "El que s'ha pagat amb ajuts per a aliments només torna a la seva targeta",
  },
  refund_in_cash_credit: {
    es: 'Lo comprado a crédito se descuenta de lo que debe',
    en: 'What was bought on credit comes off what the customer owes',
    zh: '赊账购买的部分从客户欠款中扣除',
    ca: 'El que s’ha comprat a crèdit es descompta del que deu',
  },
  refund_to_payment: {
    es: 'Con el medio con que se pagó',
    en: 'The way it was paid',
    zh: '原路退回',
    ca: 'Amb el mitjà amb què es va pagar',
  },
  refund_to_payment_text: {
    es: 'A la tarjeta o cuenta del cliente',
    en: "To the customer's card or account",
    zh: '退回顾客的银行卡或账户',
    ca: 'A la targeta o el compte del client',
  },
  refund_payment_cash_only: {
    es: 'Este pedido se pagó en efectivo.',
    en: 'This order was paid in cash.',
    zh: '此订单以现金支付。',
    ca: 'Aquesta comanda es va pagar en efectiu.',
  },
  refund_payment_open_batch: {
    es: 'El lote sigue abierto: devuelve en efectivo o, si es todo, anula el cobro.',
    en: 'The card batch is still open: give cash or, if it is all of it, void the payment.',
    zh: '批次尚未结算：请退现金；如全额退款，可撤销该笔收款。',
    ca: 'El lot encara és obert: torna-ho en efectiu o, si és tot, anul·la el cobrament.',
  },
  refund_payment_too_old: {
    es: 'El pago es más antiguo de lo que permite tu política de reembolsos.',
    en: 'The payment is older than your refund policy allows.',
    zh: '该付款已超出退款期限。',
    ca: 'El pagament és més antic del que permet la teva política de reemborsaments.',
  },
  refund_which_payment: { es: '¿A qué pago?', en: 'To which payment?', zh: '退回哪笔付款？', ca: 'A quin pagament?' },
  refund_to_any_card: { es: 'A una tarjeta', en: 'To a card', zh: '退到银行卡', ca: 'A una targeta' },
  refund_to_any_card_text: {
    es: 'El cliente la acerca al terminal',
    en: 'The customer presents it at the terminal',
    zh: '顾客在终端上刷卡',
    ca: "El client l'acosta al terminal",
  },
  refund_done: { es: 'Dinero devuelto', en: 'Money refunded', zh: '已退款', ca: 'Diners tornats' },
  refund_free_done: {
    es: 'Devuelto. No había costado nada.',
    en: 'Returned. It had cost nothing.',
    zh: '已退回，原本就未收费。',
    ca: 'Tornat. No havia costat res.',
  },
  refund_paid_elsewhere: {
    es: 'Este reembolso ya se ha pagado.',
    en: 'This refund has been paid out already.',
    zh: '这笔退款已经支付。',
    ca: "Aquest reemborsament ja s'ha pagat.",
  },

  // One refund
  refund_refunded: { es: 'Devuelto', en: 'Refunded', zh: '已退', ca: 'Tornat' },
  refund_requested_by: { es: 'Solicitado por', en: 'Requested by', zh: '申请人', ca: 'Sol·licitat per' },
  refund_pay_out: { es: 'Devolver el dinero', en: 'Give the money back', zh: '支付退款', ca: 'Torna els diners' },
  refund_cancel: {
    es: 'Retirar el reembolso',
    en: 'Withdraw the refund',
    zh: '撤回退款',
    ca: 'Retira el reemborsament',
  },
  refund_cancel_question: {
    es: '¿Retirar este reembolso? El cliente no recibe nada, y los artículos se podrán devolver otra vez.',
    en: 'Withdraw this refund? The customer gets nothing back, and its items can be refunded again.',
    zh: '撤回这笔退款？顾客不会收到退款，商品以后仍可退。',
    ca: 'Vols retirar aquest reemborsament? El client no rep res, i els articles es podran tornar una altra vegada.',
  },
  refund_print: {
    es: 'Imprimir el recibo',
    en: 'Print the receipt',
    zh: '打印小票',
    ca: 'Imprimeix el rebut',
  },
  refund_open_order: { es: 'Ver el pedido', en: 'Open the order', zh: '查看订单', ca: 'Obre la comanda' },

  // Without a sale
  refund_without_sale: {
    es: 'Devolución sin venta',
    en: 'Refund without a sale',
    zh: '无订单退款',
    ca: 'Devolució sense venda',
  },
  refund_without_sale_text: {
    es: 'Para lo que vuelve sin su recibo. Solo aparecen los artículos que el catálogo permite devolver así.',
    en: 'For goods that come back without their receipt. Only items that the catalog allows for it are offered.',
    zh: '用于没有小票的退货。仅显示商品目录中允许这样退的商品。',
    ca: 'Per al que torna sense el seu tiquet. Només hi surten els articles que el catàleg permet tornar així.',
  },
  refund_none_allowed: {
    es: 'Ningún artículo se devuelve así',
    en: 'No item may come back this way',
    zh: '没有可以这样退的商品',
    ca: 'Cap article no es torna així',
  },
  refund_none_allowed_text: {
    es: 'Activa «Devolución sin la venta» en los detalles de un artículo.',
    en: 'Switch on “Refunds without the sale” in the details of an item.',
    zh: '请在商品详情中开启“无销售记录也可退款”。',
    ca: "Activa «Devolució sense la venda» als detalls d'un article.",
  },
  refund_code_unknown: {
    es: 'Ningún artículo con el código %code% se devuelve así.',
    en: 'No item with the code %code% may come back this way.',
    zh: '条码为 %code% 的商品不能这样退。',
    ca: 'Cap article amb el codi %code% no es torna així.',
  },
  refund_choose_items: { es: 'Elegir artículos', en: 'Choose items', zh: '选择商品', ca: 'Tria articles' },
  refund_item_chosen: {
    es: 'artículo para devolver',
    en: 'item to refund',
    zh: '件待退商品',
    ca: 'article per tornar',
  },
  refund_items_chosen: {
    es: 'artículos para devolver',
    en: 'items to refund',
    zh: '件待退商品',
    ca: 'articles per tornar',
  },
  refund_change_items: { es: 'Cambiar', en: 'Change', zh: '更改', ca: 'Canvia' },
  refund_no_customer: { es: 'Sin cliente', en: 'No customer', zh: '未选择顾客', ca: 'Sense client' },
  refund_before_tax: { es: 'Antes de impuestos', en: 'Before tax', zh: '税前', ca: "Abans d'impostos" },

  // All of them
  refund_none: {
    es: 'Aún no se ha devuelto ningún artículo',
    en: 'No items refunded yet',
    zh: '还没有商品退款',
    ca: 'Encara no s’ha tornat cap article',
  },
  refund_none_text: {
    es: 'Un cobro devuelto entero está en «Cobros». Para devolver sin pedido, usa el botón.',
    en: 'A payment that went back whole is under “Payments”. To refund without an order, use the button.',
    zh: '整笔退回的款项在“收款”中。没有订单时，请点按钮退款。',
    ca: 'Un cobrament tornat sencer és a «Cobraments». Per tornar sense comanda, fes servir el botó.',
  },
} satisfies Texts;
