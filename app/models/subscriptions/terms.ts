import { toAmount } from '../amounts';

/** What a plan takes off a price: a fraction of it, or an amount where there is no fraction. */
export interface Terms {
  rate: number | null;
  value: number | null;
}

/** 0.285 is 29 %, although a double holds a little less than that. */
export const percentOf = ({ rate }: Pick<Terms, 'rate'>) => Math.round(Number((toAmount(rate) * 100).toPrecision(15)));

export const isFree = (terms: Pick<Terms, 'rate'>) => percentOf(terms) >= 100;
