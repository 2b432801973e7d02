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
  membership_details: {
    es: 'Ver la membresía',
    en: 'About this membership',
    zh: '查看会员详情',
    ca: 'Veure la subscripció',
  },
  membership_code: { es: 'Enseñar el código', en: 'Show the code', zh: '出示会员码', ca: 'Ensenya el codi' },
  membership_pay: { es: 'Pagar ahora', en: 'Pay now', zh: '立即付款', ca: 'Paga ara' },
  membership_pay_question: {
    es: '¿Pagar %amount% con %card%?',
    en: 'Pay %amount% with %card%?',
    zh: '使用 %card% 支付 %amount%？',
    ca: 'Vols pagar %amount% amb %card%?',
  },
  membership_pay_counter: {
    es: 'Aquí se paga en el mostrador.',
    en: 'You pay for it at the counter.',
    zh: '请在柜台付款。',
    ca: 'Es paga al taulell.',
  },
  membership_leave: { es: 'Darme de baja', en: 'Leave', zh: '退出会员', ca: 'Dona’m de baixa' },
  membership_leave_question: {
    es: '¿Darte de baja? Lo que has pagado vale hasta el próximo pago.',
    en: 'Leave this membership? What you have paid for stays good until the next payment.',
    zh: '确定退出会员？已付费的服务在下次付款日前仍然有效。',
    ca: 'Vols donar-te de baixa? El que has pagat val fins al proper pagament.',
  },
  membership_leave_now_question: {
    es: '¿Darte de baja ahora mismo?',
    en: 'Leave this membership right now?',
    zh: '确定立即退出会员？',
    ca: 'Vols donar-te de baixa ara mateix?',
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
