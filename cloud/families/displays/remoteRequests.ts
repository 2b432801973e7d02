import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import type { RemoteRequest } from '@/models/devices/CustomerDisplay';
import type { Documents } from '../../backend/documents';
import { Refusal } from '../../http';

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
export const forHandingOver: Patience = { ...forPrinting, untilAttended: true };

/** Leaves a request in the document of a device and waits until the device says how it went. */
export function askDevice(documents: Documents, devicePath: string, request: RemoteRequest, patience: Patience) {
  const path = `${devicePath}/requests/${request.id}`;
  return new Promise<void>((resolve, reject) => {
    const timers: NodeJS.Timeout[] = [];
    const stop = (failure?: Refusal) => {
      unwatch();
      timers.forEach(clearTimeout);
      if (failure) reject(failure);
      else resolve();
    };
    /** Nothing once the request is gone, or the cloud itself. */
    const status = () => (documents.isOpen ? documents.get(path).document.data?.status : null);
    const unwatch = documents.watch(paths => {
      if (!paths.includes(path)) return;
      if (status() === 'completed' || (patience.untilAttended && status() === 'pending')) stop();
      else if (!OPEN.includes(status()))
        stop(new Refusal(409, 'payment/remote_failed', `The device has not done it: ${status()}`));
    });
    /** Nobody may still act on a request whose sender was told that it failed. */
    const giveUp = (failure: Refusal) => {
      const isOpen = OPEN.includes(status());
      stop(failure);
      if (isOpen) documents.update(path, { status: 'canceled' });
    };
    const unattended = new Refusal(409, ErrorReferences.GENERAL_REQUEST_UNATTENDED, 'The device does not answer');
    // Only what nobody has begun may be asked of the next device.
    const unfinished = new Refusal(409, 'payment/remote_unfinished', 'The device has not said how it went');
    documents.set(path, { ...request });
    timers.push(
      setTimeout(() => status() === 'none' && giveUp(unattended), patience.attendedMs).unref(),
      setTimeout(() => giveUp(unfinished), patience.finishedMs).unref(),
    );
  });
}
