/*
 * Compares what the terminal holds in its open batch, all kinds of transactions together, with
 * what the server finds for the same references, and returns those that the server has no tender
 * for.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TerminalsApi } from '@/api/terminals';
import { session } from '@/foundation/session';
import type { ProcessorTerminal } from '@/models/payments/ProcessorTerminal';
import { PaymentManager } from '../PaymentManager';
import type { HistoryRecord } from '../pending/historyRecords';

/** What the terminal will settle and the server does not know: its batch would not agree with the bank's. */
export async function findUnrecorded(terminal: ProcessorTerminal): Promise<HistoryRecord[]> {
  const taken = Object.values(await PaymentManager.getInstance().getOpenBatchTransactions()).flat();
  // An empty batch needs no question to the server.
  if (!taken.length) return [];
  const { userId = null, businessId = null } = session().getOwner() ?? {};
  // Both sides are compared as text, so a reference matches whether it came as a number or as a
  // string.
  const references = taken.map(({ transactionId }) => String(transactionId));
  const known = await ConnectionManager.getInstance(TerminalsApi).retrieveTransactionsFromProvider(
    userId,
    businessId,
    terminal.id,
    references,
  );
  const recorded = new Set(
    known.flatMap(({ tenders }) =>
      tenders.map(tender => String(tender.processorTerminalTransaction?.providerReference)),
    ),
  );
  return taken.filter(({ transactionId }) => !recorded.has(String(transactionId)));
}
