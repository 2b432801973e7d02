/*
 * Sends print jobs by way of the server, either to a printer that the server reaches itself or to
 * one at another device of the business, where the prefix of the reference picks the call. Both
 * paths turn the buffers into a single payload first, and both log a failure and throw it on to
 * the caller. Failures of the direct requests pass through leaveOpenUnlessRefused, which keeps a
 * plain refusal apart from an outcome that nobody can be sure of. Jobs with PX go to handedOver
 * instead and do not pass through that check.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { DisplaysApi } from '@/api/displays';
import { TerminalsApi } from '@/api/terminals';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { ServerError } from '@/foundation/logs/ServerError';
import type { Printer } from '@/models/devices/Printer';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { Bytes } from '../escpos/bytes';
import { handedOver } from '../others/HandedOver';
import { leaveOpen } from '../queue/PrintFailure';
import { toPayload } from '../queue/payload';

const CONFLICT = 409;

/** Only a refusal says that nothing has come out: a lost answer says nothing, and a device that failed had begun. */
function leaveOpenUnlessRefused(failure: unknown) {
  // A ServerError with status 400 is a refusal and goes on unchanged. One with 409 is a refusal
  // only with the reference for an unattended request. Another 409, or a failure that is no
  // ServerError, goes to leaveOpen.
  const isRefusal =
    failure instanceof ServerError &&
    (failure.status !== CONFLICT || failure.reference === ErrorReferences.GENERAL_REQUEST_UNATTENDED);
  if (isRefusal) throw failure;
  leaveOpen(failure);
}

/** A printer that the server reaches. */
export async function printRemote({ id }: Printer, buffers: readonly Bytes[]) {
  opsLog(LogAction.PRINTER, 'printremote', buffers.length);
  try {
    // Without an owner both ids go out as null, and the request is still made.
    const { userId = null, businessId = null } = ApplicationManager.getInstance().getOwner() ?? {};
    await ConnectionManager.getInstance(TerminalsApi)
      .requestPrinterPrint(userId, businessId, id, toPayload(buffers))
      .catch(leaveOpenUnlessRefused);
  } catch (failure) {
    error('printRemote', failure);
    throw failure;
  }
}

/** The printer of another device of the business. The prefix of the reference says what kind of device. */
export async function printWithRemoteDevice(printer: Printer, buffers: readonly Bytes[]) {
  const { id, type, reference } = printer;
  opsLog(LogAction.PRINTER, 'printwithremotedevice', buffers.length);
  try {
    const payload = toPayload(buffers);
    const businessId = ApplicationManager.getInstance().getBusiness()?.id;
    if (!businessId) throw new Error('Remote printing requires a business');
    // "CD:12" gives the type CD and the target "12". An unknown prefix, or nothing after the
    // colon, leaves target undefined, so the next line throws before a request is made.
    const [, referenceType, target] = /^(CD|PD|PX):(.+)$/.exec((reference ?? '').trim()) ?? [];
    if (!target) throw new Error('Invalid remote printer reference');
    const way = { businessId, referenceType, targetId: target };
    opsLog(LogAction.PRINTER, 'remote_print_dispatch_start', {
      ...way,
      printerId: id,
      printerType: type,
      bufferCount: buffers.length,
    });
    const client = ConnectionManager.getInstance(DisplaysApi);
    // These are functions so that just the chosen one runs; calling them here would print three
    // times.
    const ways = {
      CD: () => client.printCustomerDisplay(businessId, Number(target), payload).catch(leaveOpenUnlessRefused),
      PD: () => client.printPaymentDevice(businessId, target, payload).catch(leaveOpenUnlessRefused),
      PX: () => handedOver.send(businessId, target, printer, payload),
    };
    // The cast holds because the pattern above admits just these three prefixes. A new prefix has
    // to be added in both places.
    await ways[referenceType as keyof typeof ways]();
    opsLog(LogAction.PRINTER, 'remote_print_dispatch_complete', way);
  } catch (failure) {
    error('printWithRemoteDevice', failure);
    throw failure;
  }
}
