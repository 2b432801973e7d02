/*
 * Describes a coin or note by currency and face value; its two kinds also serve as the type of
 * each counted drawer entry.
 */
import { Model, type OneOf } from '../Model';
import type { Currency } from '../places/Currency';

export const DenominationType = { COIN: 'coin', BILLET: 'billet' } as const;
export type DenominationType = OneOf<typeof DenominationType>;

/** A coin or bank note. */
export class Denomination extends Model {
  id: number | null = null;
  type: DenominationType | null = null;
  currency: Currency | null = null;
  value: number | null = null;
  createdAt: string | null = null;
}
