import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { isForCashier, type RemoteRequest } from '@/models/devices/CustomerDisplay';
import { Refusal } from '../../http';
import type { Heard } from '../../rest/family';
import type { Records } from '../../rest/records';
import { askCashiers, takeBack } from './handedPayments';
import { endWaiting } from './waitingTickets';

const OPEN: unknown[] = ['none', 'pending'];

interface Patience {
  /** How long a device may take to turn to the request, and to finish it. */
  attendedMs: number;
  finishedMs: number;
  /** It is enough that the device has turned to it. */
  untilAttended?: true;
}
export const forPrinting: Patience = { attendedMs: 20_000, finishedMs: 25_000 };
export const forPayment: Patience = { attendedMs: 20_000, finishedMs: 85_000 };
/** The cashier cannot take the money otherwise before, and her customer stands there. */
export const forHandingOver: Patience = { ...forPrinting, attendedMs: 10_000, untilAttended: true };

/** Those who wait, by the id of what they have asked for. */
const waiting = new Map<string, (status: unknown) => void>();

export const hearRequest: Heard[string] = (records, { id, status, step }) => {
  waiting.get(id)?.(status);
  if (status !== 'none') endWaiting(records, id);
  if (!OPEN.includes(status)) takeBack(records, id);
  else askCashiers(records, id, isForCashier(step));
};

/** Leaves a request in the document of a device and waits until the device says how it went. */
export function askDevice(records: Records, devicePath: string, request: RemoteRequest, patience: Patience) {
  const path = `${devicePath}/requests/${request.id}`;
  return new Promise<void>((resolve, reject) => {
    const timers: NodeJS.Timeout[] = [];
    let reached: unknown = request.status;
    const stop = (failure?: Refusal) => {
      waiting.delete(request.id);
      timers.forEach(clearTimeout);
      if (failure) reject(failure);
      else resolve();
    };
    waiting.set(request.id, status => {
      reached = status;
      if (status === 'completed' || (patience.untilAttended && status === 'pending')) stop();
      else if (!OPEN.includes(status)) {
        const reference = status === 'canceled' ? ErrorReferences.PAYMENT_REMOTE_CANCELED : 'payment/remote_failed';
        stop(new Refusal(409, reference, `The device has not done it: ${status}`));
      }
    });
    /** Nobody may still act on a request whose sender was told that it failed. */
    const giveUp = (failure: Refusal) => {
      if (records.isOpen()) {
        records.share(path, { ...request, status: 'canceled' });
        takeBack(records, request.id);
      }
      stop(failure);
    };
    const unattended = new Refusal(409, ErrorReferences.GENERAL_REQUEST_UNATTENDED, 'The device does not answer');
    // Only what nobody has begun may be asked of the next device.
    const unfinished = new Refusal(409, 'payment/remote_unfinished', 'The device has not said how it went');
    records.share(path, { ...request });
    timers.push(
      setTimeout(() => reached === 'none' && giveUp(unattended), patience.attendedMs).unref(),
      setTimeout(() => giveUp(unfinished), patience.finishedMs).unref(),
    );
  });
}
