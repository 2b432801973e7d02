/*
 * Works out what a credit card adds to an amount, from the surcharge policy that is fetched for
 * the owner on each call. A result of 0 also means that CardSale does not ask for the kind of card
 * and goes on as credit.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TendersApi } from '@/api/tenders';
import { error } from '@/foundation/logs/errors';
import type { ProcessorTerminal } from '@/models/payments/ProcessorTerminal';
import { creditSurchargeAmount } from '@/models/prices/SurchargeSettings';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

export type CardKind = 'credit' | 'debit';

/** What the card costs more on this terminal. Without an answer nobody pays more. */
export async function resolveTerminalSurcharge(terminal: ProcessorTerminal | null, kind: CardKind, amount: number) {
  // A terminal that adds the surcharge itself gets 0 here, otherwise it would be added twice.
  if (kind !== 'credit' || terminal?.addsSurcharge()) return 0;
  try {
    const owner = ApplicationManager.getInstance().getOwner();
    const policy = await ConnectionManager.getInstance(TendersApi).retrieveSurchargePolicy(
      owner?.userId,
      owner?.businessId,
    );
    return creditSurchargeAmount(policy, amount);
  } catch (failure) {
    error('AddPaymentSelectorComponent/resolveTerminalSurcharge', failure);
    return 0;
  }
}
