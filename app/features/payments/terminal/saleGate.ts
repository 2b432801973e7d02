/** Which order or invoice a payment belongs to: "order:7" or "invoice:3". */
export type EntityKey = string;

type Id = number | null | undefined;

export const buildPaymentEntityKey = (orderId: Id, invoiceId: Id): EntityKey | null => {
  if (invoiceId != null) return `invoice:${invoiceId}`;
  return orderId == null ? null : `order:${orderId}`;
};

/** The start that a customer display's request makes by itself. Any other text names the button that was pressed. */
const AUTO_SELECT_TRIGGER = 'cd_auto_select';

export type SaleOutcome = 'approved' | 'cancelled' | 'failed' | 'aborted';
export type LastSaleOutcome = 'none' | Exclude<SaleOutcome, 'aborted'>;

export type SaleRefusal =
  | 'RECOVERY_IN_PROGRESS'
  | 'IN_FLIGHT'
  | 'SUNMI_PENDING_GATE'
  | 'AUTOSELECT_CONSUMED'
  | 'CANCEL_NO_AUTORETRY'
  | 'LAST_APPROVED_SAME_REMAINING';

export interface ApprovedSale {
  entityKey: EntityKey;
  /** What was still due when the sale began. */
  amount: number;
  /** False once the money was given back or accounted for, so the same amount may be charged again. */
  covering: boolean;
}

export interface SaleGateInput {
  recoveryInProgress: boolean;
  saleInFlight: boolean;
  trigger: string;
  autoSelectRequestId?: string | null;
  consumedAutoSelectRequestId?: string | null;
  consumedAutoSelectRequestIds?: ReadonlySet<string> | null;
  entityKey: EntityKey | null;
  remainingAmount: number;
  lastApproved?: ApprovedSale | null;
  lastOutcome?: LastSaleOutcome;
  /** "sunmi" stands for every terminal whose history can be asked. */
  channel?: 'sunmi' | 'other';
  pendingKind?: 'none' | 'pending';
}

export type SaleGateAnswer = { startSale: true } | { startSale: false; reason: SaleRefusal };

const toCents = (amount: number) => Math.round(amount * 100);

export const amountsMatchForSaleGate = (one: number, other: number) => toCents(one) === toCents(other);

/** Whether a card may be charged now. The first rule that applies decides. */
export function shouldStartTerminalSale(input: SaleGateInput): SaleGateAnswer {
  const { autoSelectRequestId: requestId, entityKey, lastApproved, remainingAmount } = input;
  const refuse = (reason: SaleRefusal): SaleGateAnswer => ({ startSale: false, reason });
  if (input.recoveryInProgress) return refuse('RECOVERY_IN_PROGRESS');
  if (input.saleInFlight) return refuse('IN_FLIGHT');
  if (input.channel === 'sunmi' && input.pendingKind === 'pending') return refuse('SUNMI_PENDING_GATE');

  if (input.trigger === AUTO_SELECT_TRIGGER) {
    const isConsumed =
      !!requestId &&
      (input.consumedAutoSelectRequestIds?.has(requestId) || requestId === input.consumedAutoSelectRequestId);
    if (isConsumed) return refuse('AUTOSELECT_CONSUMED');
    const hasEndedBadly = input.lastOutcome === 'cancelled' || input.lastOutcome === 'failed';
    if (hasEndedBadly && !requestId) return refuse('CANCEL_NO_AUTORETRY');
  }

  const isCovered =
    entityKey !== null &&
    lastApproved?.covering &&
    lastApproved.entityKey === entityKey &&
    amountsMatchForSaleGate(lastApproved.amount, remainingAmount);
  return isCovered ? refuse('LAST_APPROVED_SAME_REMAINING') : { startSale: true };
}

export const TERMINAL_SALE_WATCHDOG_MS = 120_000;
/** After so long no terminal waits for a card any more, whether or not the application still listens. */
export const LONGEST_SALE_MS = 180_000;

/** Of the terminal's answer and the end of the time, the first settles the call; the other finds it settled. */
export function createTerminalSaleWatchdog(onTimeout: () => void, timeout = TERMINAL_SALE_WATCHDOG_MS) {
  let settled = false;
  const trySettle = () => {
    if (settled) return false;
    settled = true;
    clearTimeout(timer);
    return true;
  };
  const timer = setTimeout(() => trySettle() && onTimeout(), timeout);
  return { trySettle, isSettled: () => settled };
}
