import { ConnectionManager } from '@/api/ConnectionManager';
import { DisplaysApi } from '@/api/displays';
import { TerminalsApi } from '@/api/terminals';
import { session } from '@/foundation/session';
import { type BatchTransaction, BatchTransactionStatus } from '@/models/payments/BatchTransaction';
import { BatchMode, type ProcessorTerminal, TerminalType } from '@/models/payments/ProcessorTerminal';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { BatchManager } from '../BatchManager';
import { askDisplays, type Progress } from '../displays/askDisplays';

/** Where a batch can be closed from here. */
export type CloseWay =
  | { at: 'terminal'; terminal: ProcessorTerminal }
  /** Its terminal keeps none, so the server's batch is all there is. */
  | { at: 'server' }
  /** The displays that stand before its terminal ask it. */
  | { at: 'displays'; displays: { id: number }[] };

const app = () => ApplicationManager.getInstance();

/** Null for a closed batch, and for one whose terminal cannot be reached from here or closes by itself. */
export async function findCloseWay(batch: BatchTransaction): Promise<CloseWay | null> {
  if (batch.status !== BatchTransactionStatus.OPEN) return null;
  const own = await app().getBindedTerminal();
  const terminal =
    app()
      .getTerminals()
      .find(({ id }) => id === batch.terminalId) ?? batch.processorTerminal;
  if (terminal?.type === TerminalType.GODADDY) return null;
  if (own && own.id === batch.terminalId) return { at: 'terminal', terminal: own };
  if (terminal?.batchMode === BatchMode.EMULATED) return { at: 'server' };

  const isBefore = (display: { terminalId?: number | null }) => Number(display.terminalId) === batch.terminalId;
  const bound = await app().getCustomerDisplayBinded();
  if (bound?.id && isBefore(bound)) return { at: 'displays', displays: [{ id: bound.id }] };
  const businessId = app().getBusiness()?.id;
  const all = businessId ? await ConnectionManager.getInstance(DisplaysApi).retrieveCustomerDisplays(businessId) : [];
  const displays = all.filter(isBefore);
  return displays.length ? { at: 'displays', displays } : null;
}

/** Until one of them has had its terminal settle. */
export async function closeAtDisplays(displays: readonly { id: number }[], tell: Progress) {
  const businessId = app().getBusiness()?.id ?? null;
  const bound = await app().getCustomerDisplayBinded();
  const server = ConnectionManager.getInstance(DisplaysApi);
  return askDisplays(
    displays,
    id => server.closeCustomerDisplayBatch(businessId, id, { forceRemote: id !== bound?.id }),
    tell,
  );
}

/** Closes it where that can be, and answers with the batch as the server has it afterwards. */
export async function closeBatch(
  batch: BatchTransaction,
  way: CloseWay,
  tell: Progress,
): Promise<BatchTransaction | null> {
  const { userId = null, businessId = null } = session().getOwner() ?? {};
  const { id, terminalId } = batch;
  const merchantId = batch.processorTerminal?.merchantId ?? null;
  const server = ConnectionManager.getInstance(TerminalsApi);
  if (way.at === 'terminal') return BatchManager.getInstance().close(way.terminal);
  // A display has only its terminal settle.
  if (way.at === 'displays') await closeAtDisplays(way.displays, tell);
  return server.closeTerminalBatch(userId, businessId, merchantId, terminalId, id);
}
