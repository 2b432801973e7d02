import { error } from '@/foundation/logs/errors';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { PrinterType } from '@/models/devices/Printer';
import type { Bytes } from '../escpos/bytes';
import { type AnyPrinter, readPrinter } from '../printers';
import { type PaperState, PrintFailure } from './PrintFailure';
import { fromPayload, toPayload } from './payload';
import { addressOf, transmit } from './transmit';

/** The order whose kitchen ticket a document is. */
export interface TicketKey {
  orderId: number;
  printer: string;
}

interface Job {
  printer: AnyPrinter;
  payload: string;
  /** What may be on paper by now; `sending` is written down before the first byte, for the application may stop. */
  paper: PaperState | 'sending';
  /** When somebody last wanted it. */
  at: number;
  ticket?: TicketKey;
}

/** Documents of one printer that wait for somebody to decide. */
export interface PrintTrouble {
  address: string;
  name: string;
  paper: PaperState;
  count: number;
}

const { PRINTS_WAITING } = ApplicationPreference;
/** Nobody wants yesterday's tickets when the printers are switched on in the morning: older ones wait to be asked for. */
const FRESH_MS = 30 * 60_000;
const LOOK_AGAIN_MS = 30_000;

const paperAfter = (failure: unknown): PaperState => (failure instanceof PrintFailure ? failure.paper : 'none');
const isDue = (job: Job) => job.paper === 'none' && Date.now() - job.at < FRESH_MS;

/**
 * The documents on their way to paper, in one line for each printer. A document leaves it when its printer has taken it
 * or a person has said so: none is lost, and none that may have come out is sent again unasked.
 */
export class Outbox {
  private jobs: Job[] = [];
  private lines = new Map<string, Promise<unknown>>();
  private loading: Promise<void> | null = null;
  private troubles = new Map<string, PrintTrouble>();
  private shown: readonly PrintTrouble[] = [];
  private watchers = new Set<() => void>();
  private looks = new Map<string, ReturnType<typeof setTimeout>>();
  /** Hears when a ticket can no longer be lost. */
  onTicketKept: (ticket: TicketKey) => unknown = () => {};
  /** Hears of tickets that somebody has thrown away. */
  onTicketDropped: (ticket: TicketKey) => unknown = () => {};

  /** Brings back what the application left unfinished when it stopped. */
  load = () => (this.loading ??= this.restore());

  private async restore() {
    try {
      const stored = await DatabaseManager.getInstance().getPreference(PRINTS_WAITING);
      for (const job of JSON.parse(stored ?? '[]')) {
        const printer = readPrinter(job.printer);
        const paper = job.paper === 'sending' ? 'unsure' : job.paper;
        if (printer) this.jobs.push({ ...job, printer, paper });
      }
    } catch (failure) {
      error('Outbox/restore', failure);
    }
  }

  /** After a restart: sends what was about to be sent, and leaves the rest to the person at the device. */
  async resume() {
    await this.load();
    await Promise.all([...new Set(this.jobs.map(job => addressOf(job.printer)))].map(this.work));
  }

  /** Sends nothing more by itself. */
  rest() {
    for (const look of this.looks.values()) clearTimeout(look);
  }

  /** Resolves when the document is on paper or waits for a decision; then with what went wrong. */
  async add(printer: AnyPrinter, buffers: readonly Bytes[], ticket?: TicketKey): Promise<unknown> {
    await this.load();
    const job: Job = { printer, payload: toPayload(buffers), paper: 'none', at: Date.now(), ticket };
    this.jobs.push(job);
    await this.save();
    if (ticket) await this.onTicketKept(ticket);
    const failures = await this.work(addressOf(printer));
    return failures.get(job) ?? null;
  }

  /** For what is worthless later: the pulse of a drawer, or the request of a device that waits for the answer. */
  sendNow = (printer: AnyPrinter, buffers: readonly Bytes[]) =>
    this.inLine(addressOf(printer), () => transmit(printer, buffers));

  retry = async (trouble: PrintTrouble) => {
    for (const job of this.behind(trouble)) Object.assign(job, { paper: 'none', at: Date.now() });
    await this.work(trouble.address);
  };

  /** They have come out after all, or nobody wants them any more. */
  dismiss = (trouble: PrintTrouble) => {
    const { address, paper } = trouble;
    const drop = async () => {
      const dropped = this.behind(trouble);
      this.jobs = this.jobs.filter(job => !dropped.includes(job));
      this.tell(address);
      await this.save();
      if (paper === 'none') for (const { ticket } of dropped) if (ticket) await this.onTicketDropped(ticket);
    };
    // One that is being tried at this moment may still come out.
    return paper === 'none' ? this.inLine(address, drop) : drop();
  };

  watch = (run: () => void) => {
    this.watchers.add(run);
    return () => void this.watchers.delete(run);
  };
  getTroubles = () => this.shown;

  private waitingFor = (address: string) => this.jobs.filter(job => addressOf(job.printer) === address);
  private behind = ({ address, paper }: PrintTrouble) => this.waitingFor(address).filter(job => job.paper === paper);

  private inLine<Result>(address: string, work: () => Promise<Result>): Promise<Result> {
    const turn = (this.lines.get(address) ?? Promise.resolve()).then(work, work);
    this.lines.set(address, turn);
    return turn;
  }

  /** A printer on the network says nothing when it is switched on; the other ways would ask the person each time. */
  private lookAgain(address: string) {
    clearTimeout(this.looks.get(address));
    const isWaiting = this.waitingFor(address).some(job => isDue(job) && job.printer.type === PrinterType.NETWORK);
    if (isWaiting)
      this.looks.set(
        address,
        setTimeout(() => this.work(address), LOOK_AGAIN_MS),
      );
  }

  /** Sends what has not been sent, in order; a printer that cannot be reached keeps the rest waiting. */
  private work = (address: string) =>
    this.inLine(address, async () => {
      const failures = new Map<Job, unknown>();
      for (let job = this.waitingFor(address).find(isDue); job; job = this.waitingFor(address).find(isDue)) {
        job.paper = 'sending';
        await this.save();
        try {
          await transmit(job.printer, fromPayload(job.payload));
          this.jobs = this.jobs.filter(other => other !== job);
        } catch (failure) {
          failures.set(job, failure);
          job.paper = paperAfter(failure);
          if (job.paper === 'none') break;
        }
      }
      this.tell(address);
      this.lookAgain(address);
      await this.save();
      return failures;
    });

  private async save() {
    const store = DatabaseManager.getInstance();
    if (this.jobs.length) await store.setPreference(PRINTS_WAITING, JSON.stringify(this.jobs));
    else await store.removePreference(PRINTS_WAITING);
  }

  /** One message for each printer: first what it has not received, then what somebody has to look at. */
  private tell(address: string) {
    const jobs = this.waitingFor(address);
    const paper = (['none', 'held', 'unsure'] as const).find(state => jobs.some(job => job.paper === state));
    const count = jobs.filter(job => job.paper === paper).length;
    const told = this.troubles.get(address);
    if (told && told.paper === paper && told.count === count) return; // whoever has put the message aside has read it
    if (paper) this.troubles.set(address, { address, name: jobs[0].printer.name ?? '', paper, count });
    else this.troubles.delete(address);
    this.shown = [...this.troubles.values()];
    for (const run of this.watchers) run();
  }
}

export const outbox = new Outbox();
