import type { BusinessOwner } from '@/models/business/BusinessOwner';

/** A share is kept in percent, and typed as a rate. */
export const toRate = (share: number | string | null) => (share === null ? null : Number(share) / 100);
export const toShare = (rate: number | null) => (rate === null ? null : Number((rate * 100).toPrecision(12)));

/** Everybody owns something, and nobody owns what belongs to another. */
export function isShareLeft(owners: readonly BusinessOwner[], own: Pick<BusinessOwner, 'id' | 'ownership'>) {
  const share = Number(own.ownership);
  const others = owners.filter(({ id }) => id !== own.id).reduce((sum, one) => sum + Number(one.ownership ?? 0), 0);
  return share > 0 && Number((share + others).toPrecision(12)) <= 100;
}
