import type { Texts } from './Texts';

/** What people read who take out a membership. */
export const joining = {
  joining_title: { es: 'Membresías', en: 'Memberships', zh: '会员计划', ca: 'Subscripcions' },
  joining_before: {
    es: '¿Ya eras socio?',
    en: 'Were you a member before?',
    zh: '您以前是会员吗？',
    ca: 'Ja eres soci?',
  },
  joining_recover: {
    es: 'Seguir con mi membresía',
    en: 'Go on with my membership',
    zh: '恢复我的会员资格',
    ca: 'Continua amb la meva subscripció',
  },
  joining_recover_text: {
    es: 'La tienda comprueba el número y te responde.',
    en: 'The shop looks up its number and answers you.',
    zh: '商家核对编号后会答复您。',
    ca: 'La botiga comprova el número i et respon.',
  },
  joining_recover_waiting: { es: 'Pendiente', en: 'Waiting for an answer', zh: '等待答复', ca: 'Pendent' },
  joining_recover_plan: { es: 'Qué membresía', en: 'Which membership', zh: '哪种会员', ca: 'Quina subscripció' },
  joining_recover_reference: { es: 'Número de socio', en: 'Member number', zh: '会员编号', ca: 'Número de soci' },
  joining_recover_send: { es: 'Preguntar a la tienda', en: 'Ask the shop', zh: '询问商家', ca: 'Pregunta a la botiga' },
  joining_vehicle: { es: 'Para qué coche', en: 'For which car', zh: '用于哪辆车', ca: 'Per a quin cotxe' },
  joining_vehicle_choose: { es: 'Elige un coche', en: 'Choose a car', zh: '选择车辆', ca: 'Tria un cotxe' },
  vehicle_required: {
    es: 'Elige el coche para el que es.',
    en: 'Choose the car that it is for.',
    zh: '请选择适用的车辆。',
    ca: 'Tria el cotxe per al qual és.',
  },
  subscriptions_first_payment_date: { es: 'Primer pago', en: 'First payment', zh: '首次付款', ca: 'Primer pagament' },
  subscriptions_discount_error: {
    es: 'Este cupón ya se ha gastado.',
    en: 'This coupon has been used up.',
    zh: '此优惠券已用完。',
    ca: "Aquest cupó ja s'ha gastat.",
  },
  joining_usual: { es: 'Después, cada vez', en: 'From then on', zh: '之后每期', ca: 'Després, cada vegada' },
  joining_card: {
    es: 'Tu tarjeta paga cada periodo, hasta que lo dejes.',
    en: 'Your card pays each period until you leave.',
    zh: '每期从您的卡中扣款，直到您退出。',
    ca: 'La teva targeta paga cada període, fins que ho deixis.',
  },
  joining_coupon_remove: {
    es: 'Toca para quitarlo',
    en: 'Press to take it off',
    zh: '点按移除',
    ca: 'Toca per treure-ho',
  },
  joining_swipe: { es: 'Desliza para apuntarte', en: 'Swipe to join', zh: '滑动加入', ca: 'Llisca per apuntar-t’hi' },
  joining_swipe_hint: {
    es: 'Llévalo hasta el final',
    en: 'Draw it to the end',
    zh: '请滑到尽头',
    ca: 'Porta-ho fins al final',
  },
  joining_submitted: { es: 'Un momento…', en: 'One moment…', zh: '请稍候…', ca: 'Un moment…' },
  joining_done: {
    es: 'Ya eres socio: %name%',
    en: 'You are a member: %name%',
    zh: '您已加入：%name%',
    ca: 'Ja ets soci: %name%',
  },
  joining_held: { es: 'Ya eres socio', en: 'You are a member', zh: '您已是会员', ca: 'Ja ets soci' },
  joining_known: {
    es: 'Ya tienes esta membresía.',
    en: 'You have this membership already.',
    zh: '您已拥有此会员资格。',
    ca: 'Ja tens aquesta subscripció.',
  },
} satisfies Texts;
