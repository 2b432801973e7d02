import { invoice } from '@/foundation/texts/invoice';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { notice } from '@/foundation/texts/notifications/notice';
import { MessageType } from '@/models/notifications/Message';
import type { Tools } from '../../rest/call';
import { announceOrders, noteInvoice, noteOrder } from '../../rest/feed';
import { groupBy } from '../../rest/groupBy';
import { inNameOf } from '../../rest/inNameOf';
import { managersOf, notify } from '../../rest/notices';
import { type OwnerPath, ownerFields, type Records, type Row } from '../../rest/records';
import { ECF, signed } from './dominican';
import { OUTBOX } from './outbox';
import { CHAIN } from './spain';

const texts = textsOf(invoice, notice);

/** What an office says to one record. */
export interface Verdict {
  recordId: number;
  isAccepted: boolean;
  /** Under which the office keeps it. */
  reference?: string;
  code?: string;
  message?: string;
  /** What the shop can put right. */
  reasons?: string[];
}

/** The way to a tax office. A sending that fails may have arrived all the same. */
export interface TaxOffice {
  take(records: readonly Row[]): Promise<{ verdicts: Verdict[]; waitSeconds: number }>;
}

/** So many records go in one sending. */
const MOST = 1000;
const LOOK_MS = 500;
const LONGEST_S = 15 * 60;
/** Of an office that is closed all night, the last tries tell enough. */
const KEPT_TRIES = 20;

/** The office knows a record from an earlier try, whose answer was lost. */
const DUPLICATE = '3000';

/** Somebody has to put it right, and may not look at that sale again. */
function tellOfRefusal(records: Records, record: Row, message: string | null) {
  const owner = records.ownerOf(record.id)!;
  const { orderId, invoiceId, encf, invoiceNumber } = record;
  notify(records, null, managersOf(records, owner), {
    type: orderId ? MessageType.ORDER : MessageType.INVOICE,
    entityId: orderId ?? invoiceId,
    businessId: ownerFields(owner).businessId,
    words: () => ({
      title: fillText(texts.notice_tax_refused, {
        number: encf ?? (orderId ? invoiceNumber : `${texts.invoice_detail_title} ${invoiceNumber}`),
      }),
      content: message ?? '',
    }),
  });
}

const after = (seconds: number) => new Date(Date.now() + seconds * 1000).toISOString();

/** Brings to the tax offices what lies in the outbox, each shop's in its order, as often as it takes. */
export class FiscalPost {
  private timer?: ReturnType<typeof setInterval>;
  private readonly busy = new Set<OwnerPath>();
  /** How long the office wants to be left alone. */
  private readonly rests = new Map<OwnerPath, number>();

  constructor(
    private readonly tools: Tools,
    private readonly office: TaxOffice,
  ) {}

  start() {
    this.timer = setInterval(() => this.look(), LOOK_MS);
    this.timer.unref();
  }

  stop = () => clearInterval(this.timer);

  /** Sends whatever is due; whoever waits for it hears when that has been tried. */
  async look(): Promise<void> {
    const { records } = this.tools;
    if (!records.isOpen()) return;
    const byOwner = groupBy(records.list(OUTBOX), ({ id }) => records.ownerOf(id)!);
    await Promise.all([...byOwner].map(([owner, entries]) => this.send(owner, entries.slice(0, MOST))));
  }

  private async send(owner: OwnerPath, entries: Row[]) {
    // The first is never overtaken: the chain arrives link by link.
    const isDue = entries[0].dueAt <= new Date().toISOString() && (this.rests.get(owner) ?? 0) <= Date.now();
    if (!isDue || this.busy.has(owner)) return;
    this.busy.add(owner);
    const startedAt = new Date().toISOString();
    try {
      const sent = this.tools.records.atomically(() => entries.map(({ recordId }) => this.read(recordId)));
      const { verdicts, waitSeconds } = await this.office.take(sent);
      if (!this.tools.records.isOpen()) return;
      this.rests.set(owner, Date.now() + waitSeconds * 1000);
      this.tools.records.atomically(() => {
        for (const verdict of verdicts) this.close(entries, verdict, startedAt);
      });
      this.announce(owner);
    } catch (failure) {
      if (this.tools.records.isOpen())
        this.tools.records.atomically(() => {
          for (const entry of entries) this.postpone(entry, startedAt, failure);
        });
      this.announce(owner);
    } finally {
      this.busy.delete(owner);
    }
  }

  private read(recordId: number): Row {
    const { records } = this.tools;
    const receipt = records.get(ECF, recordId);
    return receipt ? signed(this.tools, receipt) : records.get(CHAIN, recordId)!;
  }

  /** Whoever has the sale open sees how it went. */
  private announce(owner: OwnerPath) {
    if (this.tools.records.isOpen()) announceOrders(inNameOf(this.tools, owner));
  }

  private note(record: Row, state: string, attempt: object, more: object = {}) {
    const number = (record.attempts.at(-1)?.attemptNumber ?? 0) + 1;
    const { orderId, invoiceId } = record;
    if (orderId) noteOrder(this.tools.records, orderId);
    else if (invoiceId) noteInvoice(this.tools.records, invoiceId);
    const attempts = [...record.attempts, { id: number, attemptNumber: number, ...attempt }].slice(-KEPT_TRIES);
    this.tools.records.update(record, { state, attempts, ...more, updatedAt: new Date().toISOString() });
  }

  private close(entries: readonly Row[], verdict: Verdict, startedAt: string) {
    const { records } = this.tools;
    const entry = entries.find(one => one.recordId === verdict.recordId);
    if (!entry) return;
    const { reference = null, code = null, message = null, reasons = [] } = verdict;
    const isAccepted = verdict.isAccepted || code === DUPLICATE;
    const record = this.read(entry.recordId);
    const completedAt = new Date().toISOString();
    const problem = isAccepted ? {} : { errorCode: code, errorMessage: message };
    const attempt = { ...{ transportState: 'answered', csv: reference, startedAt, completedAt }, ...problem };
    const more = record.encf
      ? { trackId: reference, error: isAccepted ? null : message }
      : { subsanacionReasons: isAccepted ? [] : reasons };
    this.note(record, isAccepted ? 'accepted' : 'rejected', attempt, more);
    if (record.encf && reference) {
      const document = records.get(record.orderId ? 'orders' : 'invoices', record.orderId ?? record.invoiceId);
      if (document && document.taxReceiptSequence === record.encf) records.update(document, { ecfTrackId: reference });
    }
    if (!isAccepted) tellOfRefusal(records, record, message);
    records.remove(entry.id);
  }

  private postpone(entry: Row, startedAt: string, failure: unknown) {
    const record = this.read(entry.recordId);
    const tries = (record.attempts.at(-1)?.attemptNumber ?? 0) + 1;
    const nextRetryAt = after(Math.min(LONGEST_S, 2 ** tries));
    const errorMessage = failure instanceof Error ? failure.message : String(failure);
    const completedAt = new Date().toISOString();
    this.note(record, record.state, { transportState: 'failed', errorMessage, nextRetryAt, startedAt, completedAt });
    this.tools.records.update(entry, { dueAt: nextRetryAt });
  }
}
