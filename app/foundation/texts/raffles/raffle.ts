/*
 * Tells a buyer why entries to a raffle cannot be sold: outside the sale time, above the limit for
 * one customer, with a wrong quantity, or with too few left.
 */
import type { Texts } from '@/foundation/texts/Texts';

/**
 * None of these texts has a placeholder, so they cannot name the limit or how many are left.
 * `raffle_max_per_customer` is a whole sentence; the short label for the same limit is
 * `raffle_max_per_customer_label` in `raffleRecords`, and the two are not interchangeable.
 */
export const raffle = {
  raffle_window_closed: {
    es: 'Este sorteo no está a la venta en este momento.',
    en: 'This raffle is not on sale right now.',
    zh: '该抽奖目前不在发售时间内。',
    ca: 'Aquest sorteig no és a la venda ara mateix.',
  },
  raffle_max_per_customer: {
    es: 'Son más participaciones de las que puede comprar un cliente.',
    en: 'That is more entries than one customer may buy.',
    zh: '超出了每位顾客可购买的数量。',
    ca: 'Són més participacions de les que pot comprar un client.',
  },
  raffle_quantity_invalid: {
    es: 'Revisa la cantidad de participaciones.',
    en: 'Check the number of entries.',
    zh: '请检查购买数量。',
    ca: 'Revisa la quantitat de participacions.',
  },
  raffle_sold_out: {
    es: 'No quedan participaciones suficientes.',
    en: 'There are not enough entries left.',
    zh: '剩余数量不足。',
    ca: 'No queden prou participacions.',
  },
} satisfies Texts;
