/*
 * Greets people by the time of day and holds the words around their account: their role, business,
 * language, light or dark look, and signing out. Somebody without a business is told how to get
 * into one, as they cannot add themselves.
 */
import type { Texts } from './Texts';

/**
 * %email% is the place for the address that the manager has to add, so it must stay in each
 * language. The Spanish and Catalan words for administrator and team member name the area or the
 * team rather than the person, which avoids a gender.
 */
export const home = {
  home_morning: { es: 'Buenos días', en: 'Good morning', zh: '早上好', ca: 'Bon dia' },
  home_afternoon: { es: 'Buenas tardes', en: 'Good afternoon', zh: '下午好', ca: 'Bona tarda' },
  home_evening: { es: 'Buenas noches', en: 'Good evening', zh: '晚上好', ca: 'Bon vespre' },
  home_sale: { es: 'Nueva venta', en: 'New sale', zh: '新建销售', ca: 'Nova venda' },
  home_no_business: {
    es: 'Todavía no estás en ningún negocio. Pide al responsable que te añada al equipo con el correo %email%.',
    en: 'You are not part of a business yet. Ask its owner or manager to add %email% to the team.',
    zh: '您还没有加入任何店铺。请让店主用 %email% 将您加入团队。',
    ca: "Encara no ets a cap negoci. Demana al responsable que t'afegeixi a l'equip amb el correu %email%.",
  },
  home_role_administrator: { es: 'Administración', en: 'Administrator', zh: '管理员', ca: 'Administració' },
  home_role_manager: { es: 'Encargado', en: 'Manager', zh: '经理', ca: 'Encarregat' },
  home_role_professional: { es: 'Equipo', en: 'Team member', zh: '团队成员', ca: 'Equip' },
  home_business: { es: 'Negocio', en: 'Business', zh: '店铺', ca: 'Negoci' },
  home_language: { es: 'Idioma', en: 'Language', zh: '语言', ca: 'Idioma' },
  home_look_light: { es: 'Claro', en: 'Light', zh: '浅色', ca: 'Clar' },
  home_look_dark: { es: 'Oscuro', en: 'Dark', zh: '深色', ca: 'Fosc' },
  home_logout_question: {
    es: '¿Cerrar la sesión en este dispositivo?',
    en: 'Sign out on this device?',
    zh: '要在此设备上退出登录吗？',
    ca: 'Vols tancar la sessió en aquest dispositiu?',
  },
} satisfies Texts;
