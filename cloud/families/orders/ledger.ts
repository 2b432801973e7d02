import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { toAmount } from '@/models/amounts';
import type { BalanceOperationType } from '@/models/loyalty/Balance';
import { type OwnerPath, ownerFields, type Records, type Row } from '../../rest/records';

// What people have to their credit, each with the movements that have made it what it is.

/** Opens amounts to this file, and to no other. */
const AMOUNT = Symbol('amount');
export const balanceAmounts = { amount: AMOUNT };
/** A card shows what is on its balance. */
export const cardBalances = { balance: AMOUNT };

export interface Movement {
  operationType: BalanceOperationType;
  orderId?: number | null;
  createdAt?: string;
}

/** Begins with nothing on it. */
export function openBalance(records: Records, owner: OwnerPath, about: object): Row {
  const balance = { ...ownerFields(owner), createdAt: new Date().toISOString(), ...about, amount: 0 };
  return records.insert('balances', owner, balance, AMOUNT);
}

/** What comes onto a balance, or off it. Answers what is there then. */
export function changeBalance(records: Records, balanceId: number, by: number, movement: Movement): number {
  const balance = records.get('balances', balanceId)!;
  const amount = round(toAmount(balance.amount) + by);
  if (!round(by)) return amount;
  records.update(balance, { amount }, AMOUNT);
  const detail = { createdAt: new Date().toISOString(), ...movement, balanceId, amount: round(by) };
  records.insert('balance-details', records.ownerOf(balanceId)!, detail);
  const card = balance.platformCardId ? records.get('platform-cards', balance.platformCardId) : null;
  // With money on it again, a deleted card is there again.
  const isDeleted = card?.isDeleted === true && amount <= 0;
  const shown = { id: balanceId, amount, currency: balance.currency };
  if (card) records.update(card, { balance: shown, ...(card.isDeleted && { isDeleted }) }, AMOUNT);
  return amount;
}
