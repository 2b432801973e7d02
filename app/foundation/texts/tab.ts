/*
 * Names the main sections of the application in four languages, in one or two words each.
 */
import type { Texts } from './Texts';

/**
 * Spanish and Catalan say "Agenda" for the calendar. "Cartera" is spelled alike in both, so equal
 * words here are no copying mistake.
 */
export const tab = {
  tab_home: { es: 'Inicio', en: 'Home', zh: '首页', ca: 'Inici' },
  tab_calendar: { es: 'Agenda', en: 'Calendar', zh: '日历', ca: 'Agenda' },
  tab_tables: { es: 'Mesas', en: 'Tables', zh: '餐桌', ca: 'Taules' },
  tab_orders: { es: 'Pedidos', en: 'Orders', zh: '订单', ca: 'Comandes' },
  tab_stats: { es: 'Estadísticas', en: 'Statistics', zh: '统计', ca: 'Estadístiques' },
  tab_settings: { es: 'Ajustes', en: 'Settings', zh: '设置', ca: 'Configuració' },
  tab_explore: { es: 'Explorar', en: 'Explore', zh: '探索', ca: 'Explora' },
  tab_wallet: { es: 'Cartera', en: 'Wallet', zh: '钱包', ca: 'Cartera' },
  tab_spending: { es: 'Gastos', en: 'Spending', zh: '消费', ca: 'Despeses' },
} satisfies Texts;
