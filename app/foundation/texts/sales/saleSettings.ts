import type { Texts } from '@/foundation/texts/Texts';

/** Switches are named after their options: `sale_settings_transaction_signature`. */
export const saleSettings = {
  sale_settings: { es: 'En la caja', en: 'At the till', zh: '收银', ca: 'A la caixa' },

  sale_settings_new: { es: 'Una venta nueva', en: 'A new sale', zh: '新建销售', ca: 'Una venda nova' },
  sale_settings_order_type_required: {
    es: 'Distinguir tipos de venta',
    en: 'Tell kinds of sales apart',
    zh: '区分销售类型',
    ca: 'Distingeix tipus de venda',
  },
  sale_settings_order_type_required_text: {
    es: 'En mesa, para llevar, a domicilio…',
    en: 'Dine in, take out, delivery…',
    zh: '堂食、外带、外送等',
    ca: 'A taula, per emportar, a domicili…',
  },
  sale_settings_type: { es: 'Empiezan como', en: 'They begin as', zh: '默认类型', ca: 'Comencen com a' },
  sale_settings_type_last: { es: 'La última venta', en: 'The last sale', zh: '与上一笔相同', ca: "L'última venda" },
  sale_settings_revenue_center: {
    es: 'Centro de ingresos de este dispositivo',
    en: 'Revenue center of this device',
    zh: '此设备的营收中心',
    ca: "Centre d'ingressos d'aquest dispositiu",
  },
  sale_settings_revenue_center_none: { es: 'Ninguno', en: 'None', zh: '无', ca: 'Cap' },
  sale_settings_revenue_center_archived: { es: 'archivado', en: 'archived', zh: '已归档', ca: 'arxivat' },
  sale_settings_assignation_required: {
    es: 'Asignar cada servicio',
    en: 'Assign each service',
    zh: '为每项服务指定人员',
    ca: 'Assigna cada servei',
  },
  sale_settings_assignation_required_text: {
    es: 'Al añadirlo se elige quién lo hace',
    en: 'Whoever does it is chosen as it is added',
    zh: '添加时选择服务人员',
    ca: 'En afegir-lo es tria qui el fa',
  },
  sale_settings_commission_assignation: {
    es: 'Comisión para un compañero',
    en: 'Commission for a colleague',
    zh: '为同事计提成',
    ca: 'Comissió per a un company',
  },
  sale_settings_commission_assignation_text: {
    es: 'En la venta se indica quién la recibe',
    en: 'The sale says who gets it',
    zh: '在销售中注明提成人员',
    ca: "A la venda s'indica qui la rep",
  },
  sale_settings_order_item_edit_auto_popup: {
    es: 'Abrir cada artículo al añadirlo',
    en: 'Open each item as it is added',
    zh: '添加商品时打开详情',
    ca: 'Obre cada article en afegir-lo',
  },
  sale_settings_order_item_edit_auto_popup_text: {
    es: 'Para elegir extras o escribir una nota',
    en: 'To choose extras or write a note',
    zh: '以便选择加料或填写备注',
    ca: 'Per triar extres o escriure una nota',
  },
  sale_settings_allow_create_custom_item: {
    es: 'Vender fuera del catálogo',
    en: 'Sell what is not in the catalog',
    zh: '销售目录外的商品',
    ca: 'Ven fora del catàleg',
  },
  sale_settings_allow_create_custom_item_text: {
    es: 'Con un nombre y un precio escritos en la caja',
    en: 'By a name and price typed at the till',
    zh: '在收银时输入名称和价格',
    ca: 'Amb un nom i un preu escrits a la caixa',
  },
  sale_settings_order_item_preferred_warehouse: {
    es: 'Elegir el almacén de cada artículo',
    en: 'Choose the warehouse of each item',
    zh: '选择每件商品的仓库',
    ca: 'Tria el magatzem de cada article',
  },

  sale_settings_payment: { es: 'Al cobrar', en: 'At the payment', zh: '收款时', ca: 'En cobrar' },
  sale_settings_transaction_signature: {
    es: 'Firmar en la pantalla',
    en: 'Sign on the screen',
    zh: '在屏幕上签名',
    ca: 'Signa a la pantalla',
  },
  sale_settings_transaction_signature_text: {
    es: 'Con lector de tarjetas y saldo del cliente',
    en: 'For card readers and store credit',
    zh: '适用于读卡器和店铺余额',
    ca: 'Amb lector de targetes i saldo del client',
  },
  sale_settings_limit_customer_interaction: {
    es: 'El cliente solo mira y paga',
    en: 'Customers only look and pay',
    zh: '顾客仅查看和付款',
    ca: 'El client només mira i paga',
  },
  sale_settings_limit_customer_interaction_text: {
    es: 'En su pantalla no elige nada',
    en: 'Their display offers no choices',
    zh: '顾客屏不提供选项',
    ca: 'A la seva pantalla no tria res',
  },
  sale_settings_ask_how_to_receive_receipt: {
    es: 'Preguntar cómo quiere el recibo',
    en: 'Ask how the customer wants the receipt',
    zh: '询问顾客以何种方式接收小票',
    ca: 'Pregunta com vol el rebut',
  },
  sale_settings_ask_how_to_receive_receipt_text: {
    es: 'En papel, por correo o por mensaje',
    en: 'On paper, by e-mail or by message',
    zh: '纸质、邮件或短信',
    ca: 'En paper, per correu o per missatge',
  },
  sale_settings_cashier_mode_auto_sales: {
    es: 'Empezar enseguida la siguiente venta',
    en: 'Start the next sale at once',
    zh: '立即开始下一笔销售',
    ca: 'Comença de seguida la venda següent',
  },
  sale_settings_cashier_mode_auto_sales_text: {
    es: 'En cuanto la anterior está cobrada',
    en: 'As soon as the last one is paid',
    zh: '上一笔付清后自动开始',
    ca: "Quan l'anterior està cobrada",
  },

  sale_settings_refunds: { es: 'Reembolsos', en: 'Refunds', zh: '退款', ca: 'Reemborsaments' },
  sale_settings_refund_days: {
    es: 'Días para devolver',
    en: 'Days to ask for a refund',
    zh: '可退款天数',
    ca: 'Dies per tornar',
  },
  sale_settings_refund_days_text: {
    es: 'Sin número se puede devolver siempre.',
    en: 'Without a number, refunds are always possible.',
    zh: '不填则不限时间。',
    ca: 'Sense número es pot tornar sempre.',
  },
  sale_settings_allow_transaction_operations_without_terminal: {
    es: 'Devolver sin el datáfono',
    en: 'Refund without the card terminal',
    zh: '不使用刷卡机退款',
    ca: 'Torna sense el datàfon',
  },
  sale_settings_allow_transaction_operations_without_terminal_text: {
    es: 'Si el datáfono no puede, se ofrece otra vía',
    en: 'If the terminal cannot, another way is offered',
    zh: '刷卡机无法操作时提供其他方式',
    ca: "Si el datàfon no pot, se n'ofereix una altra via",
  },

  sale_settings_orders: { es: 'Pedidos', en: 'Orders', zh: '订单', ca: 'Comandes' },
  sale_settings_order_online_auto_approve: {
    es: 'Aceptar pedidos de internet sin revisar',
    en: 'Accept online orders unseen',
    zh: '自动接受线上订单',
    ca: "Accepta comandes d'internet sense revisar",
  },
  sale_settings_order_online_auto_approve_text: {
    es: 'Nadie tiene que aceptarlos, y la tarjeta del cliente paga enseguida',
    en: 'Nobody has to accept them, and the customer’s card pays at once',
    zh: '无需人工接单，并立即从顾客的卡中扣款',
    ca: 'Ningú les ha d’acceptar, i la targeta del client paga de seguida',
  },
  sale_settings_order_sequence_sync_batch: {
    es: 'Números de pedido desde el 1 tras cada cierre',
    en: 'Order numbers from 1 after each closing',
    zh: '每次结算后订单号从 1 开始',
    ca: "Números de comanda des de l'1 després de cada tancament",
  },
  sale_settings_order_sequence_sync_batch_text: {
    es: 'Cuando se cierra el último lote de tarjetas abierto',
    en: 'Once the last open batch of cards is closed',
    zh: '最后一个未结的刷卡批次结算后',
    ca: 'Quan es tanca el darrer lot de targetes obert',
  },
  sale_settings_order_sequence: {
    es: 'Números de pedido propios',
    en: 'Order numbers of your own',
    zh: '自定义订单编号',
    ca: 'Números de comanda propis',
  },
  sale_settings_order_sequence_text: {
    es: 'Con prefijo, ceros o lo que necesites',
    en: 'With a prefix, zeros or what you need',
    zh: '可加前缀、补零等',
    ca: 'Amb prefix, zeros o el que et calgui',
  },
} satisfies Texts;
