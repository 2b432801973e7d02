import type { TipInput } from '@/api/tips';
import type { User } from '@/models/accounts/User';
import { toAmount } from '@/models/amounts';
import type { Order } from '@/models/orders/Order';
import type { Transaction } from '@/models/payments/Transaction';
import { TransferType } from '@/models/payments/TransactionTransfer';

/** A part of a tip. Without a user it is for the team. */
export interface TipShare extends TipInput {
  userId: number | null;
  user: User | null;
  amount: number;
}

/** Who has got the tip of a payment, and who else may get some of it. */
export function tipShares(transaction: Transaction, order: Order | null, allowsTeam: boolean): TipShare[] {
  const shares = new Map<number | null, TipShare>();
  const add = (userId: number | null, user: User | null, amount: number) => {
    const known = shares.get(userId);
    shares.set(userId, { userId, user: known?.user ?? user, amount: (known?.amount ?? 0) + amount });
  };
  for (const { type, userId, user, amount } of transaction.transfers)
    if (type === TransferType.TIP) add(userId, user, toAmount(amount));
  for (const user of order?.getProfessionals() ?? []) if (user) add(user.id, user, 0);
  if (allowsTeam || !shares.size) add(null, null, 0);
  return [...shares.values()];
}
