import { ConnectionManager } from '@/api/ConnectionManager';
import { SavedCardsApi } from '@/api/savedCards';
import { error } from '@/foundation/logs/errors';
import { backend } from '@/platform/backend';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/** How a card was read that is to be kept. */
export type CardReading = 'saved' | 'canceled' | 'declined' | 'failed';

function endOf({ status, failureReason }: Record<string, unknown>): CardReading | null {
  if (typeof status !== 'string' || status === 'pending') return null;
  if (status === 'paid') return 'saved';
  if (status === 'canceled' || failureReason === 'canceled') return 'canceled';
  return failureReason === 'declined' ? 'declined' : 'failed';
}

/**
 * Asks a terminal to read a customer's card. The terminal answers into a live document, which opens with a key of its own:
 * the sign-in of the person stays as it is. Gives how to stop listening; `tell` is called once.
 */
export async function saveOnTerminal(customerId: number, terminalId: number, tell: (end: CardReading) => void) {
  const userId = ApplicationManager.getInstance().getUser()?.id ?? null;
  const server = ConnectionManager.getInstance(SavedCardsApi);
  const { id, firebaseToken } = await server.startCustomerTerminalCardSave(userId, customerId, terminalId);
  let stop: (() => void) | undefined;
  let isOver = false;
  const end = (reading: CardReading) => {
    if (isOver) return;
    isOver = true;
    stop?.();
    tell(reading);
  };
  stop = backend.documentsWith(firebaseToken).listen(
    `paymentRequests/${id}`,
    ({ data }) => {
      const reading = data && endOf(data);
      if (reading) end(reading);
    },
    failure => {
      error('saveOnTerminal', failure);
      end('failed');
    },
  );
  return () => {
    isOver = true;
    stop?.();
  };
}
