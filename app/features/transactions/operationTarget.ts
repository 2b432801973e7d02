import { ConnectionManager } from '@/api/ConnectionManager';
import { DisplaysApi } from '@/api/displays';
import type { CustomerDisplayRecord } from '@/models/devices/CustomerDisplay';
import { ON_DEVICE_TERMINAL_TYPES, type ProcessorTerminal } from '@/models/payments/ProcessorTerminal';
import type { Transaction } from '@/models/payments/Transaction';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { terminalRequired } from './terminalRequest';

/** Where a payment can be changed: at this device's terminal, at a customer display with its terminal, or at the server. */
type Display = Pick<CustomerDisplayRecord, 'id'>;

export type OperationTarget =
  { at: 'terminal'; terminal: ProcessorTerminal } | { at: 'displays'; displays: Display[] } | { at: 'server' };

/** Only terminals that run the application keep their answer to each sale, without which they cannot find it again. */
const keepsAnswers = (terminal: ProcessorTerminal | null | undefined) =>
  ON_DEVICE_TERMINAL_TYPES.includes(terminal?.type ?? null);

/** Fails when the payment belongs to a terminal that cannot be reached from here. */
export async function findTarget(transaction: Transaction): Promise<OperationTarget> {
  const app = ApplicationManager.getInstance();
  const terminalId = Number(transaction.getTerminalPaymentTender()?.processorTerminalTransaction?.terminalId);
  if (!terminalId) return { at: 'server' };
  const bound = await app.getBindedTerminal();
  if (bound?.id === terminalId && keepsAnswers(bound)) return { at: 'terminal', terminal: bound };

  const serves = (display: Pick<CustomerDisplayRecord, 'terminalId'>) => Number(display.terminalId) === terminalId;
  const own = await app.getCustomerDisplayBinded();
  if (own?.id && serves(own)) return { at: 'displays', displays: [{ id: own.id }] };
  const businessId = app.getBusiness()?.id;
  const all = businessId ? await ConnectionManager.getInstance(DisplaysApi).retrieveCustomerDisplays(businessId) : [];
  const displays = all.filter(serves);
  if (displays.length) return { at: 'displays', displays };

  const known = app.getTerminals().find(({ id }) => id === terminalId);
  if (known?.type && !keepsAnswers(known)) return { at: 'server' };
  throw terminalRequired();
}
