import type { Texts } from './Texts';

/** What a card pays more than cash. */
export const cardPrices = {
  card_prices_discount_subtitle: {
    es: 'Lo que se paga de más con tarjeta',
    en: 'What cards pay more than cash',
    zh: '刷卡比现金多付多少',
    ca: 'El que es paga de més amb targeta',
  },
  card_prices_discount_on: {
    es: 'Más barato en efectivo',
    en: 'Cheaper in cash',
    zh: '现金更优惠',
    ca: 'Més barat en efectiu',
  },
  card_prices_discount_on_text: {
    es: 'Cada artículo tiene un precio en efectivo y otro con tarjeta',
    en: 'Everything has a cash price and a card price',
    zh: '每件商品都有现金价和刷卡价',
    ca: 'Cada article té un preu en efectiu i un altre amb targeta',
  },
  card_prices_included: {
    es: 'El catálogo tiene los precios con tarjeta',
    en: 'The catalog holds card prices',
    zh: '目录中是刷卡价',
    ca: 'El catàleg té els preus amb targeta',
  },
  card_prices_included_text: {
    es: 'Si no, son los de efectivo, y con tarjeta se suma la diferencia',
    en: 'Otherwise it holds cash prices, and cards pay the difference on top',
    zh: '否则目录中是现金价，刷卡时另加差额',
    ca: "Si no, són els d'efectiu, i amb targeta s'hi suma la diferència",
  },
  card_prices_rates: { es: 'Diferencia', en: 'Difference', zh: '差额', ca: 'Diferència' },
  card_prices_rate: { es: 'De más con tarjeta', en: 'More by card', zh: '刷卡加价', ca: 'De més amb targeta' },
  card_prices_processing: {
    es: 'Coste de cobrar con tarjeta',
    en: 'Cost of taking cards',
    zh: '刷卡手续费',
    ca: 'Cost de cobrar amb targeta',
  },
  card_prices_net: {
    es: 'Calcular el coste',
    en: 'Work out the cost',
    zh: '自动计算手续费',
    ca: 'Calcula el cost',
  },
  card_prices_net_text: {
    es: 'La parte del precio con tarjeta que cubre la diferencia',
    en: 'The part of the card price that the difference covers',
    zh: '差额在刷卡价中所占的比例',
    ca: 'La part del preu amb targeta que cobreix la diferència',
  },
  card_prices_save: { es: 'Guardar diferencia', en: 'Save difference', zh: '保存差额', ca: 'Desa la diferència' },
  card_prices_surcharge_subtitle: {
    es: 'Se suma al pagar con tarjeta de crédito',
    en: 'Added when a credit card pays',
    zh: '使用信用卡付款时加收',
    ca: 'Se suma en pagar amb targeta de crèdit',
  },
  card_prices_surcharge_on: {
    es: 'Cobrar un recargo',
    en: 'Charge a surcharge',
    zh: '收取附加费',
    ca: 'Cobra un recàrrec',
  },
  card_prices_surcharge_on_text: {
    es: 'Solo a tarjetas de crédito; las de débito pagan lo de siempre',
    en: 'On credit cards only; debit cards pay as ever',
    zh: '仅限信用卡，借记卡照常付款',
    ca: 'Només a targetes de crèdit; les de dèbit paguen com sempre',
  },
  card_prices_surcharge_rate: { es: 'Porcentaje (%)', en: 'Rate (%)', zh: '费率 (%)', ca: 'Percentatge (%)' },
  card_prices_surcharge_fixed: { es: 'Importe fijo', en: 'Fixed amount', zh: '固定金额', ca: 'Import fix' },
  card_prices_surcharge_missing: {
    es: 'Pon un porcentaje o un importe',
    en: 'Give a rate or an amount',
    zh: '请填写费率或金额',
    ca: 'Posa un percentatge o un import',
  },
  card_prices_both: {
    es: 'El recargo se suma a la diferencia',
    en: 'The surcharge comes on top of the cash discount',
    zh: '附加费与现金折扣叠加',
    ca: 'El recàrrec se suma a la diferència',
  },
  card_prices_both_text: {
    es: 'Lo que en efectivo cuesta %cash% cuesta %card% con tarjeta de crédito.',
    en: 'What costs %cash% in cash costs %card% by credit card.',
    zh: '现金价 %cash% 的商品，信用卡需付 %card%。',
    ca: 'El que en efectiu costa %cash% costa %card% amb targeta de crèdit.',
  },
} satisfies Texts;
