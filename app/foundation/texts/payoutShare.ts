/*
 * Words the agreement on how payout money is divided, in Spanish, English, Chinese and Catalan.
 */
import type { Texts } from './Texts';

/**
 * The text speaks of the money one person's work brings in, while payout_share_business labels the
 * part that goes to the business.
 */
export const payoutShare = {
  payout_share_title: { es: 'Reparto de los cobros', en: 'Share of payouts', zh: '收款分成', ca: 'Repartiment' },
  payout_share_text: {
    es: 'Lo acordado para los cobros de su trabajo.',
    en: 'What was agreed for the money that this person brings in.',
    zh: '其工作收入的约定分成。',
    ca: "El que s'ha acordat per als cobraments de la seva feina.",
  },
  payout_share_business: {
    es: 'Parte del negocio',
    en: 'Share of the business',
    zh: '店铺所得',
    ca: 'Part del negoci',
  },
} satisfies Texts;
