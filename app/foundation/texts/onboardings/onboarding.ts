/*
 * Gives the first screens of the app their words, in four languages. Three pairs of title and text
 * present selling, payment and teamwork, followed by the ways onward: start, book an appointment
 * or sign in. A second set asks what the person came for and describes two answers, customer or
 * business owner, with four numbered points each. The object only holds data, so the order in
 * which the screens appear is not decided here.
 */
import type { Texts } from '../Texts';

/**
 * The page label uses {0} as its mark, not the %name% style of the other onboarding texts, so it
 * has to be filled by position: 2 gives "Page 2". The question about an existing account and the
 * words for signing in are separate entries, which lets the second stand as its own link or
 * button. The app's name is written out in each wording of onboarding_which_title, so a new name
 * means four edits. With satisfies, the entries are checked against Texts while the object keeps
 * its exact keys, so a misspelled key can still be caught where it is used.
 */
export const onboarding = {
  onboarding_welcome_sell_title: {
    es: 'Vende sin esperas',
    en: 'Sell without the wait',
    zh: '收银不用等',
    ca: 'Ven sense esperes',
  },
  onboarding_welcome_sell_text: {
    es: 'Toca, cobra y al siguiente, aunque la fila llegue a la puerta.',
    en: 'Tap, charge, next, even with a line out the door.',
    zh: '点选、收款、下一位，排长队也从容。',
    ca: 'Toca, cobra i al següent, fins i tot amb cua fins a la porta.',
  },
  onboarding_welcome_pay_title: {
    es: 'Cobra como prefieran',
    en: 'Get paid their way',
    zh: '顾客怎么付都行',
    ca: 'Cobra com vulguin',
  },
  onboarding_welcome_pay_text: {
    es: 'Efectivo, tarjeta o un poco de cada. La propina y el recibo salen solos.',
    en: 'Cash, card or a bit of both. Tips and receipts look after themselves.',
    zh: '现金、刷卡或各付一部分，小费和小票自动处理。',
    ca: 'Efectiu, targeta o una mica de cada. La propina i el rebut surten sols.',
  },
  onboarding_welcome_team_title: {
    es: 'Todo el equipo, al día',
    en: 'One shop, one team',
    zh: '全店同步',
    ca: "Tot l'equip, al dia",
  },
  onboarding_welcome_team_text: {
    es: 'El teléfono, la tablet y la caja comparten la misma carta y las mismas cuentas.',
    en: 'Phone, tablet and register share the same menu and the same books.',
    zh: '手机、平板和收银台共用同一份菜单和账目。',
    ca: 'El telèfon, la tauleta i la caixa comparteixen la mateixa carta i els mateixos comptes.',
  },
  onboarding_welcome_page: { es: 'Página {0}', en: 'Page {0}', zh: '第 {0} 页', ca: 'Pàgina {0}' },
  onboarding_welcome_start: { es: 'Empezar', en: 'Get started', zh: '开始使用', ca: 'Comença' },
  onboarding_welcome_appointment: {
    es: 'Reservar una cita',
    en: 'Book an appointment',
    zh: '预约服务',
    ca: 'Reserva una cita',
  },
  onboarding_welcome_account: {
    es: '¿Ya tienes cuenta?',
    en: 'Have an account?',
    zh: '已有账户？',
    ca: 'Ja tens compte?',
  },
  onboarding_welcome_login: { es: 'Inicia sesión', en: 'Sign in', zh: '登录', ca: 'Inicia sessió' },

  onboarding_which_title: {
    es: '¿Para qué usarás Tandrel?',
    en: 'What brings you to Tandrel?',
    zh: '您想用 Tandrel 做什么？',
    ca: 'Per a què faràs servir Tandrel?',
  },
  onboarding_which_customer_title: { es: 'Soy cliente', en: 'I am a customer', zh: '我是顾客', ca: 'Soc client' },
  onboarding_which_customer_point_1: {
    es: 'Encuentra negocios cerca de ti',
    en: 'Find businesses near you',
    zh: '查找附近的店铺',
    ca: 'Troba negocis a prop teu',
  },
  onboarding_which_customer_point_2: {
    es: 'Reserva cuando te venga bien',
    en: 'Book when it suits you',
    zh: '按自己的时间预约',
    ca: 'Reserva quan et vagi bé',
  },
  onboarding_which_customer_point_3: {
    es: 'Pide y paga desde el teléfono',
    en: 'Order and pay from your phone',
    zh: '用手机下单付款',
    ca: 'Demana i paga des del telèfon',
  },
  onboarding_which_customer_point_4: {
    es: 'Guarda tus puntos y tarjetas regalo',
    en: 'Keep your points and gift cards',
    zh: '保存积分和礼品卡',
    ca: 'Guarda els teus punts i targetes regal',
  },
  onboarding_which_professional_title: {
    es: 'Tengo un negocio',
    en: 'I run a business',
    zh: '我经营店铺',
    ca: 'Tinc un negoci',
  },
  onboarding_which_professional_point_1: {
    es: 'Vende productos y servicios',
    en: 'Sell products and services',
    zh: '销售商品和服务',
    ca: 'Ven productes i serveis',
  },
  onboarding_which_professional_point_2: {
    es: 'Cobra en efectivo o con tarjeta',
    en: 'Take cash and card payments',
    zh: '收取现金和刷卡付款',
    ca: 'Cobra en efectiu o amb targeta',
  },
  onboarding_which_professional_point_3: {
    es: 'Lleva la agenda y los pedidos',
    en: 'Keep appointments and orders in order',
    zh: '管理预约和订单',
    ca: "Porta l'agenda i les comandes",
  },
  onboarding_which_professional_point_4: {
    es: 'Trabaja con tu equipo',
    en: 'Work with your team',
    zh: '与团队协作',
    ca: 'Treballa amb el teu equip',
  },
} satisfies Texts;
