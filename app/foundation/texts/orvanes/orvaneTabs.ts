import type { Texts } from '@/foundation/texts/Texts';

/** The main screens of the companion edition. */
export const orvaneTabs = {
  orvane_tab_groups: { es: 'Grupos', en: 'Groups', zh: '小组', ca: 'Grups' },
  orvane_tab_messages: { es: 'Mensajes', en: 'Messages', zh: '消息', ca: 'Missatges' },
  orvane_tab_people: { es: 'Personas', en: 'People', zh: '成员', ca: 'Persones' },
  orvane_tab_organization: { es: 'Organización', en: 'Organization', zh: '组织', ca: 'Organització' },
} satisfies Texts;
