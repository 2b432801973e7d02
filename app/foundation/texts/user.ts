/*
 * Gives the short labels that tell who a person is to a business, each in Spanish, English,
 * Chinese and Catalan.
 */
import type { Texts } from './Texts';

/**
 * `{category}` and `{date}` have to stay spelled alike in all four languages. Chinese puts the
 * date first, so the label can't be made by appending a date to a fixed word.
 */
export const user = {
  user_professional: { es: 'Profesional', en: 'Professional', zh: '服务人员', ca: 'Professional' },
  user_professional_category: {
    es: 'Profesional · {category}',
    en: 'Professional · {category}',
    zh: '服务人员 · {category}',
    ca: 'Professional · {category}',
  },
  user_joined: { es: 'Desde {date}', en: 'Since {date}', zh: '{date}加入', ca: 'Des de {date}' },
  user_business_member: { es: 'Miembro del negocio', en: 'Business member', zh: '店铺成员', ca: 'Membre del negoci' },
  user_team_member: { es: 'Miembro del equipo', en: 'Team member', zh: '团队成员', ca: "Membre de l'equip" },
  user_independent: { es: 'Por cuenta propia', en: 'Independent', zh: '独立从业者', ca: 'Pel seu compte' },
  user_customer: { es: 'Cliente', en: 'Customer', zh: '顾客', ca: 'Client' },
} satisfies Texts;
