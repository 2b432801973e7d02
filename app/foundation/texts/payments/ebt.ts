import type { Texts } from '@/foundation/texts/Texts';

/** Food and cash benefits of the United States, which pay with a card of their own. */
export const ebt = {
  ebt_snap_amount_exceeds: {
    es: 'Las ayudas para alimentos pagan como mucho %amount%',
    en: 'Food benefits can pay %amount% at most',
    zh: '食品补助最多可支付 %amount%',
    ca: 'Els ajuts per a aliments paguen com a molt %amount%',
  },
  transaction_ebt_exceeds_max: {
    es: 'Solo quedan %amount% por pagar',
    en: 'Only %amount% is due',
    zh: '仅需支付 %amount%',
    ca: 'Només queden %amount% per pagar',
  },
  ebt_amount: { es: 'Importe con EBT', en: 'Amount on the EBT card', zh: 'EBT 卡支付金额', ca: 'Import amb EBT' },
  ebt_most: { es: 'Todo: %amount%', en: 'All of it: %amount%', zh: '全部：%amount%', ca: 'Tot: %amount%' },
  ebt_untaxed: {
    es: 'Sin impuestos: el cliente paga %amount% menos',
    en: 'Free of tax: the customer pays %amount% less',
    zh: '免税：顾客少付 %amount%',
    ca: 'Sense impostos: el client paga %amount% menys',
  },
} satisfies Texts;
