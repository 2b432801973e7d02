import type { RemoteRequest } from '@/models/devices/CustomerDisplay';
import type { TerminalTransactionStatus } from '@/models/payments/TransactionTender';

/** The link over the local network between this point of sale and the one customer display bound to it. */
export interface DisplayLink {
  boundDisplayId(): number | null;
  isConnected(): boolean;
  /** Resolves with the status that the display reports; fails when none comes in time. */
  request(request: RemoteRequest, waitMs: number): Promise<TerminalTransactionStatus>;
}

let current: DisplayLink | null = null;

/** Filled by whoever owns the link. */
export const provideDisplayLink = (link: DisplayLink | null) => {
  current = link;
};

/** The link, when it is up and leads to this display: it reaches no other. */
export const linkTo = (displayId: number | string | null | undefined) => {
  const isBound = current !== null && displayId != null && String(current.boundDisplayId()) === String(displayId);
  return isBound && current?.isConnected() ? current : null;
};
