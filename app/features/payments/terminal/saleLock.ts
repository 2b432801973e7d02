import { log } from '../log';
import {
  type ApprovedSale,
  type EntityKey,
  type LastSaleOutcome,
  type SaleGateAnswer,
  type SaleGateInput,
  type SaleOutcome,
  type SaleRefusal,
  shouldStartTerminalSale,
} from './saleGate';

export type SaleStart = Pick<
  SaleGateInput,
  'trigger' | 'autoSelectRequestId' | 'entityKey' | 'remainingAmount' | 'channel' | 'pendingKind'
>;

/** `sale` names the start: given back at its end, it keeps a late end from releasing the lock of a later sale. */
type SaleStartAnswer = { ok: true; sale: number } | { ok: false; reason: SaleRefusal };

interface SaleEnd {
  entityKey?: EntityKey | null;
  amount?: number | null;
  sale?: number;
}

interface Surroundings {
  isPendingRecoveryInProgress(entityKey: EntityKey | null): boolean;
  supportsTerminalHistoryQuery(): boolean;
}

/** One card sale at a time in the whole application, and none for money that has just been taken. */
export class SaleLock {
  private latestSale = 0;
  private held: { sale: number; entityKey: EntityKey | null; remainingAmount: number } | null = null;
  private lastApproved: ApprovedSale | null = null;
  private lastOutcome: LastSaleOutcome = 'none';
  private readonly consumedAutoSelectRequestIds = new Set<string>();

  constructor(private readonly surroundings: Surroundings) {}

  evaluateTerminalSaleGate = ({ channel, ...start }: SaleStart): SaleGateAnswer =>
    shouldStartTerminalSale({
      ...start,
      recoveryInProgress: this.surroundings.isPendingRecoveryInProgress(start.entityKey),
      saleInFlight: this.held !== null,
      consumedAutoSelectRequestIds: this.consumedAutoSelectRequestIds,
      lastApproved: this.lastApproved,
      lastOutcome: this.lastOutcome,
      channel: channel ?? (this.surroundings.supportsTerminalHistoryQuery() ? 'sunmi' : 'other'),
    });

  tryBeginTerminalSale = (start: SaleStart): SaleStartAnswer => {
    const { trigger, entityKey, remainingAmount, autoSelectRequestId } = start;
    const answer = this.evaluateTerminalSaleGate(start);
    if (!answer.startSale) {
      const { reason } = answer;
      log('PaymentManager/SALE_REFUSED', { reason, trigger, entityKey, remainingAmount, autoSelectRequestId });
      return { ok: false, reason };
    }
    const sale = ++this.latestSale;
    this.held = { sale, entityKey, remainingAmount };
    if (autoSelectRequestId) {
      this.consumedAutoSelectRequestIds.add(autoSelectRequestId);
      log('PaymentManager/AUTOSELECT_CONSUMED', { requestId: autoSelectRequestId, entityKey });
    }
    log('PaymentManager/LOCK_ACQUIRED', { entityKey, remainingAmount, trigger });
    log('PaymentManager/SALE_STARTED', { entityKey, remainingAmount });
    return { ok: true, sale };
  };

  /** Whoever names neither the sale nor its order or invoice ends whichever is running. */
  private isHeldBy({ sale, entityKey }: SaleEnd) {
    if (!this.held) return false;
    return sale === undefined ? !entityKey || entityKey === this.held.entityKey : sale === this.held.sale;
  }

  completeTerminalSale = (outcome: SaleOutcome, end: SaleEnd = {}): void => {
    const { entityKey, amount } = end;
    const held = this.isHeldBy(end) ? this.held : null;
    if (held) this.held = null;
    // An approval can come after the lock was released: the terminal was told to stop and had charged already.
    const covered = held?.remainingAmount ?? amount;
    const isKnown = this.lastApproved?.covering && this.lastApproved.entityKey === entityKey;
    if (outcome === 'approved' && entityKey && covered != null && (held || !isKnown))
      this.lastApproved = { entityKey, amount: covered, covering: true };
    if (outcome !== 'aborted' && (held || !this.held)) this.lastOutcome = outcome;
    log('PaymentManager/RESULT', { outcome, entityKey, amount });
    if (held) log('PaymentManager/LOCK_RELEASED', { outcome });
  };

  releaseTerminalSaleLockIfHeld = (
    outcome: SaleOutcome,
    reason: string,
    context: SaleEnd & { reference?: string | null } = {},
  ) => {
    if (!this.isHeldBy(context)) return false;
    const { entityKey = null, reference = null } = context;
    log('PaymentManager/LOCK_RELEASE_REQUEST', { outcome, reason, entityKey, reference });
    this.completeTerminalSale(outcome, context);
    return true;
  };

  /** The money was given back, or the server has it and the next bill has the same amount. */
  invalidateLastApprovedSale = (entityKey?: EntityKey | null, reason = 'remaining_restored') => {
    const last = this.lastApproved;
    if (!last?.covering || (entityKey && entityKey !== last.entityKey)) return;
    this.lastApproved = { ...last, covering: false };
    this.lastOutcome = 'none';
    log('PaymentManager/LAST_APPROVED_INVALIDATED', { ...last, reason });
  };
}
