import { ConnectionManager } from '@/api/ConnectionManager';
import { TerminalsApi } from '@/api/terminals';
import { session } from '@/foundation/session';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { type BatchTransaction, BatchTransactionStatus } from '@/models/payments/BatchTransaction';
import { BatchMode, type ProcessorTerminal } from '@/models/payments/ProcessorTerminal';
import type { Sql } from '@/platform/sqlite/contract';
import { PaymentManager } from '../PaymentManager';
import { isRefused } from '../pending/historyRecords';
import { TerminalFailure } from '../terminal/TerminalFailure';

// A batch closes twice: the terminal settles with the bank, then the server closes its side. Which batch it is lies on the
// disk before the terminal is asked, and stays there until both are done. Whatever stops the application between the two,
// the close goes on from there: at the next press, at the next start, or a little later.

interface BegunClose {
  batchId: number;
  /** The batch as the server counted it when the terminal had settled; null until then. */
  settled: string | null;
}

const onDisk = <Result>(work: (sql: Sql) => Promise<Result>) => DatabaseManager.getInstance().withAppDatabase(work);

const find = async (terminalId: number | null): Promise<BegunClose | null> => {
  const read = 'SELECT batchId, settled FROM BatchCloses WHERE terminalId = ?;';
  const [begun] = await onDisk(sql => sql.all<BegunClose>(read, [terminalId]));
  return begun ?? null;
};
const keep = (terminalId: number | null, { batchId, settled }: BegunClose) =>
  onDisk(sql =>
    sql.run('INSERT OR REPLACE INTO BatchCloses (terminalId, batchId, settled) VALUES (?, ?, ?);', [
      terminalId,
      batchId,
      settled,
    ]),
  );
const forget = (terminalId: number | null) =>
  onDisk(sql => sql.run('DELETE FROM BatchCloses WHERE terminalId = ?;', [terminalId]));

/** Changes with each payment that joins the batch. */
const countOf = ({ salesCount, voidCount, refundCount, grossSalesAmount }: BatchTransaction) =>
  [salesCount, voidCount, refundCount, grossSalesAmount].join('/');

const server = () => ConnectionManager.getInstance(TerminalsApi);

/** Of the terminal, as the server is asked for it. */
const addressOf = ({ merchantId, id }: ProcessorTerminal) => {
  const { userId = null, businessId = null } = session().getOwner() ?? {};
  return [userId, businessId, merchantId, id] as const;
};

/** The one way in which the batch of this device's own terminal closes, for the button and for the clock. */
export class BatchClose {
  private closing: Promise<BatchTransaction | null> | null = null;
  private resuming: Promise<BatchTransaction | null> | null = null;

  /** The closed batch; null when the server had none open. A second press joins the first. */
  close = (terminal: ProcessorTerminal) => {
    this.closing ??= this.begin(terminal).finally(() => {
      this.closing = null;
    });
    return this.closing;
  };

  /** Ends a close that was interrupted. Null when there is none, or when it had been done. */
  resume = (terminal: ProcessorTerminal) => {
    this.resuming ??= (this.closing ?? this.goOn(terminal)).finally(() => {
      this.resuming = null;
    });
    return this.resuming;
  };

  isInterrupted = async (terminal: ProcessorTerminal) => !this.closing && (await find(terminal.id)) !== null;

  private async begin(terminal: ProcessorTerminal): Promise<BatchTransaction | null> {
    const ended = await (this.resuming ?? this.goOn(terminal));
    if (ended) return ended;
    // Without the server nothing begins: a settled terminal beside an open batch is what nobody can explain next day.
    const batch = terminal.merchantId ? await server().retrieveCurrentOpenTerminalBatch(...addressOf(terminal)) : null;
    if (batch?.id) return this.carryOut(terminal, batch, null);
    await this.settle(terminal);
    return null;
  }

  private async goOn(terminal: ProcessorTerminal): Promise<BatchTransaction | null> {
    const begun = await find(terminal.id);
    if (!begun) return null;
    const batch = await server().retrieveTerminalBatch(...addressOf(terminal), begun.batchId);
    if (batch.status !== BatchTransactionStatus.CLOSED) return this.carryOut(terminal, batch, begun);
    await forget(terminal.id);
    return null;
  }

  private async carryOut(terminal: ProcessorTerminal, batch: BatchTransaction, begun: BegunClose | null) {
    const { id: batchId } = batch as { id: number };
    const settled = countOf(batch);
    // What was paid since joins the batch too. A terminal that has taken nothing more says so, and that is as good.
    if (begun?.settled !== settled) {
      if (!begun) await keep(terminal.id, { batchId, settled: null });
      await this.settle(terminal, !begun);
      await keep(terminal.id, { batchId, settled });
    }
    const closed = await server().closeTerminalBatch(...addressOf(terminal), batchId);
    await forget(terminal.id);
    return closed;
  }

  /** Some terminals keep no batch of their own: the server's is all there is. */
  private async settle(terminal: ProcessorTerminal, isFirst = true) {
    if (terminal.batchMode === BatchMode.EMULATED) return;
    try {
      await PaymentManager.getInstance().closeBatch();
    } catch (failure) {
      // After a silence nobody knows whether it has settled, so the close stays begun.
      const isUnasked = isFirst && failure instanceof TerminalFailure && !failure.mayHaveCharged;
      if (isUnasked || isRefused(failure as TerminalFailure)) await forget(terminal.id);
      throw failure;
    }
  }
}
