import type { Texts } from './Texts';

/** The names under the icons by which people find a feature: one or two short words, as they would look for it. */
export const launcher = {
  launcher_title: { es: 'Todo', en: 'Everything', zh: '全部功能', ca: 'Tot' },
  launcher_search_placeholder: { es: 'Buscar función', en: 'Find a feature', zh: '查找功能', ca: 'Cerca una funció' },
  launcher_search_empty: {
    es: 'No hay nada con ese nombre.',
    en: 'Nothing here has that name.',
    zh: '没有找到相关功能。',
    ca: 'No hi ha res amb aquest nom.',
  },

  launcher_sales: { es: 'Ventas', en: 'Sales', zh: '销售', ca: 'Vendes' },
  launcher_place_order: { es: 'Nueva venta', en: 'New sale', zh: '新建销售', ca: 'Nova venda' },
  launcher_add_service: { es: 'Nueva cita', en: 'New appointment', zh: '新建预约', ca: 'Nova cita' },
  launcher_services: { es: 'Citas', en: 'Appointments', zh: '预约', ca: 'Cites' },
  launcher_orders: { es: 'Pedidos', en: 'Orders', zh: '订单', ca: 'Comandes' },
  launcher_calendar: { es: 'Agenda', en: 'Calendar', zh: '日历', ca: 'Agenda' },
  launcher_tables: { es: 'Mesas', en: 'Tables', zh: '餐桌', ca: 'Taules' },
  launcher_reservations: { es: 'Reservas', en: 'Reservations', zh: '订位', ca: 'Reserves' },
  launcher_events: { es: 'Eventos', en: 'Events', zh: '活动', ca: 'Esdeveniments' },
  launcher_washes: { es: 'Lavados', en: 'Washes', zh: '洗车', ca: 'Rentats' },

  launcher_loyalty: { es: 'Clientes y ofertas', en: 'Customers and offers', zh: '顾客与优惠', ca: 'Clients i ofertes' },
  launcher_customers: { es: 'Clientes', en: 'Customers', zh: '顾客', ca: 'Clients' },
  launcher_memberships: { es: 'Membresías', en: 'Memberships', zh: '会员', ca: 'Subscripcions' },
  launcher_gift_cards: { es: 'Tarjetas regalo', en: 'Gift cards', zh: '礼品卡', ca: 'Targetes regal' },
  launcher_points: { es: 'Puntos', en: 'Points', zh: '积分', ca: 'Punts' },
  launcher_discounts: { es: 'Descuentos', en: 'Discounts', zh: '折扣', ca: 'Descomptes' },
  launcher_coupons: { es: 'Cupones', en: 'Coupons', zh: '优惠券', ca: 'Cupons' },

  launcher_products: { es: 'Productos', en: 'Products', zh: '商品', ca: 'Productes' },
  launcher_catalog: { es: 'Catálogo', en: 'Catalog', zh: '商品目录', ca: 'Catàleg' },
  launcher_modifiers: { es: 'Opciones', en: 'Choices', zh: '选项', ca: 'Opcions' },
  launcher_menus: { es: 'Cartas', en: 'Menus', zh: '菜单', ca: 'Cartes' },
  launcher_ads: { es: 'Anuncios', en: 'Ads', zh: '广告', ca: 'Anuncis' },
  launcher_web_presence: { es: 'Página web', en: 'Web page', zh: '店铺网页', ca: 'Pàgina web' },

  launcher_money: { es: 'Dinero', en: 'Money', zh: '资金', ca: 'Diners' },
  launcher_transactions: { es: 'Cobros', en: 'Payments', zh: '收款', ca: 'Cobraments' },
  launcher_order_refunds: { es: 'Reembolsos', en: 'Refunds', zh: '退款', ca: 'Reemborsaments' },
  launcher_cash: { es: 'Arqueos de caja', en: 'Cash counts', zh: '现金盘点', ca: 'Arqueigs de caixa' },
  launcher_batches: { es: 'Lotes de tarjetas', en: 'Card batches', zh: '刷卡批次', ca: 'Lots de targetes' },
  launcher_inventory: { es: 'Inventario', en: 'Stock', zh: '库存概览', ca: 'Inventari' },
  launcher_stock: { es: 'Existencias', en: 'On hand', zh: '现有库存', ca: 'Existències' },
  launcher_movements: { es: 'Entradas y salidas', en: 'Movements', zh: '出入库', ca: 'Entrades i sortides' },
  launcher_invoices: { es: 'Facturas', en: 'Invoices', zh: '发票', ca: 'Factures' },
  launcher_expenses: { es: 'Gastos', en: 'Expenses', zh: '支出', ca: 'Despeses' },
  launcher_accounts: { es: 'Cuentas', en: 'Accounts', zh: '账户', ca: 'Comptes' },
  launcher_stats: { es: 'Estadísticas', en: 'Statistics', zh: '统计', ca: 'Estadístiques' },
  launcher_reports: { es: 'Informes', en: 'Reports', zh: '报表', ca: 'Informes' },

  launcher_business: { es: 'Negocio', en: 'Business', zh: '店铺', ca: 'Negoci' },
  launcher_team: { es: 'Equipo', en: 'Team', zh: '团队', ca: 'Equip' },
  launcher_shifts: { es: 'Turnos', en: 'Shifts', zh: '班次', ca: 'Torns' },
  launcher_tips: { es: 'Propinas', en: 'Tips', zh: '小费', ca: 'Propines' },
  launcher_settings: { es: 'Ajustes', en: 'Settings', zh: '设置', ca: 'Configuració' },
} satisfies Texts;
