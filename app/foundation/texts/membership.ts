import type { Texts } from './Texts';

/** What members are shown. */
export const membership = {
  membership_join: { es: 'Hazte socio', en: 'Become a member', zh: '成为会员', ca: "Fes-te'n soci" },
  membership_join_text: {
    es: 'Ventajas en cada visita, con una cuota fija.',
    en: 'Benefits at each visit, for a fixed fee.',
    zh: '固定费用，每次到访均享优惠。',
    ca: 'Avantatges a cada visita, amb una quota fixa.',
  },
  membership_show: {
    es: 'Enseña este código en el mostrador',
    en: 'Show this code at the counter',
    zh: '请在柜台出示此码',
    ca: 'Ensenya aquest codi al taulell',
  },
  membership_new_code: { es: 'Nuevo código', en: 'New code', zh: '新的会员码', ca: 'Codi nou' },
  membership_expired: {
    es: 'El código ha caducado.',
    en: 'The code has expired.',
    zh: '此码已过期。',
    ca: 'El codi ha caducat.',
  },
  membership_vehicle: {
    es: '¿Con qué vehículo?',
    en: 'With which vehicle?',
    zh: '使用哪辆车？',
    ca: 'Amb quin vehicle?',
  },
  membership_vehicles: {
    es: 'Elige los vehículos',
    en: 'Choose the vehicles',
    zh: '选择车辆',
    ca: 'Tria els vehicles',
  },
  membership_vehicle_empty: {
    es: 'Aún no hay vehículos',
    en: 'No vehicles yet',
    zh: '暂无车辆',
    ca: 'Encara no hi ha vehicles',
  },
  membership_vehicle_empty_text: {
    es: 'Añade uno para usarlo aquí.',
    en: 'Add one to use it here.',
    zh: '添加车辆后即可在此使用。',
    ca: 'Afegeix-ne un per fer-lo servir aquí.',
  },
} satisfies Texts;
