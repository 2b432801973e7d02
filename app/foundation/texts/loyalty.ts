import type { Texts } from './Texts';

/** What points buy. */
export const loyalty = {
  loyalty_rewards_header: { es: 'Premios', en: 'Rewards', zh: '奖励', ca: 'Premis' },
  loyalty_rewards_empty_text: {
    es: 'Todavía no hay premios',
    en: 'No rewards yet',
    zh: '暂无奖励',
    ca: 'Encara no hi ha premis',
  },
  loyalty_rewards_add: { es: 'Premio nuevo', en: 'New reward', zh: '新建奖励', ca: 'Premi nou' },
  loyalty_rewards_edit: { es: 'Editar el premio', en: 'Edit the reward', zh: '编辑奖励', ca: 'Edita el premi' },
  loyalty_rewards_name: {
    es: 'Nombre, como «Café gratis»',
    en: 'Name, such as “Free coffee”',
    zh: '名称，例如“免费咖啡”',
    ca: 'Nom, com «Cafè gratis»',
  },
  loyalty_rewards_description: { es: 'Descripción', en: 'Description', zh: '说明', ca: 'Descripció' },
  loyalty_rewards_points: {
    es: 'Puntos que cuesta',
    en: 'Points that it costs',
    zh: '所需积分',
    ca: 'Punts que costa',
  },
  loyalty_rewards_discount_required: {
    es: 'Elige el descuento que da',
    en: 'Choose the discount that it gives',
    zh: '请选择奖励提供的折扣',
    ca: 'Tria el descompte que dona',
  },
  loyalty_spend: { es: 'Usar puntos', en: 'Spend points', zh: '使用积分', ca: 'Fes servir punts' },
  loyalty_credit_pay: {
    es: 'Pagar %amount% con %points% puntos',
    en: 'Pay %amount% with %points% points',
    zh: '用 %points% 积分支付 %amount%',
    ca: 'Paga %amount% amb %points% punts',
  },
  loyalty_popup_title: {
    es: 'puntos por esta compra',
    en: 'points for this sale',
    zh: '本次消费积分',
    ca: 'punts per aquesta compra',
  },
  loyalty_popup_offer: {
    es: 'Todavía no son de nadie. ¿Quién los quiere?',
    en: 'They are nobody’s yet. Who would like them?',
    zh: '这些积分尚无归属，请选择顾客。',
    ca: 'Encara no són de ningú. Qui els vol?',
  },
  loyalty_popup_find: {
    es: 'Elegir o crear cliente',
    en: 'Find or add a customer',
    zh: '查找或添加顾客',
    ca: 'Tria o crea un client',
  },
  loyalty_popup_without: {
    es: 'Seguir sin puntos',
    en: 'Go on without points',
    zh: '不累计积分',
    ca: 'Continua sense punts',
  },
  loyalty_popup_balance: {
    es: 'Ahora tiene %points% puntos',
    en: 'Now has %points% points',
    zh: '现有 %points% 积分',
    ca: 'Ara té %points% punts',
  },
  loyalty_popup_switch: {
    es: 'Decir los puntos después de pagar',
    en: 'Tell customers their points after they pay',
    zh: '付款后显示积分',
    ca: 'Digues els punts després de pagar',
  },
  loyalty_popup_switch_text: {
    es: 'Quien cobra puede dárselos a un cliente nuevo.',
    en: 'Whoever sells can give them to somebody new.',
    zh: '收银员可将积分给予新顾客。',
    ca: 'Qui cobra els pot donar a un client nou.',
  },
} satisfies Texts;
