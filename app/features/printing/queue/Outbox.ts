import type { TicketOutcome } from '@/api/kitchen';
import { error } from '@/foundation/logs/errors';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { PrinterType } from '@/models/devices/Printer';
import type { KitchenLine, KitchenTicket } from '@/models/orders/KitchenTicket';
import type { Bytes } from '../escpos/bytes';
import { handedOver } from '../others/HandedOver';
import { type AnyPrinter, getBluetoothDevice, readPrinter } from '../printers';
import { currentPrinter, hasMoved, isGone } from '../registeredPrinters';
import { getIntegratedPrinterDevice } from '../transports/integrated';
import { type PaperState, PrintFailure } from './PrintFailure';
import { fromPayload, toPayload } from './payload';
import { Turns } from './Turns';
import { lineOf, transmit } from './transmit';

/** The kitchen ticket that a document is. An order has no number while it waits for the network. */
export interface TicketKey {
  orderId: number | null;
  ticket: KitchenTicket;
}

/** What has become of a ticket that waited; `later`: another device is about to print it. */
export type Renewed = { document: readonly Bytes[]; ticket: TicketKey } | 'same' | 'gone' | 'later';

/** Knows the orders whose tickets wait here. */
interface Kitchen {
  renew: (ticket: TicketKey, printer: AnyPrinter) => Promise<Renewed>;
  settle: (ticket: TicketKey, outcome: TicketOutcome) => Promise<unknown>;
}

interface Job {
  printer: AnyPrinter;
  payload: string;
  /**
   * What may be on paper by now. `kept`: whoever wrote it still decides whether it is sent. `sending` is written down
   * before the first byte, for the application may stop.
   */
  paper: PaperState | 'kept' | 'sending';
  /** When somebody last wanted it, and first. */
  at: number;
  since?: number;
  ticket?: TicketKey;
  /** For how long no other device prints the ticket. */
  ownUntil?: number;
  /** The printer has been tried, and nothing comes of it by itself. */
  isStuck?: boolean;
}

/** Something of one printer that waits for somebody to decide. */
export interface PrintTrouble {
  line: string;
  name: string;
  /** `shut`: a cash drawer that did not open. */
  paper: PaperState | 'shut';
  /** The printer works again: these have waited for so long that somebody has to ask for them. */
  isLate: boolean;
  count: number;
  /** When the first of them was wanted. */
  since: number;
  /** What the kitchen is to make, if all of them say so. */
  dishes: readonly KitchenLine[] | null;
  /** What it speaks of; more may come while it is read. */
  jobs: readonly { printer: AnyPrinter; ticket?: TicketKey }[];
}

const { PRINTS_WAITING } = ApplicationPreference;
/** Nobody wants yesterday's tickets when the printers are switched on in the morning: older ones wait to be asked for. */
const FRESH_MS = 30 * 60_000;
const LOOK_AGAIN_MS = 30_000;
/** By then somebody has opened the drawer with its key: its message would only lie above the next sale. */
const SHUT_MS = 15_000;
const SILENT: unknown[] = [PrinterType.NETWORK, PrinterType.PROXY_DEVICE];
/** Others wait longer for a ticket that this device has taken on; by then it has begun to print, or asks anew. */
const OWN_MS = 30_000;

const AFTER_RESTART: Record<string, PaperState> = { kept: 'none', sending: 'unsure' };
const paperAfter = (failure: unknown): PaperState => (failure instanceof PrintFailure ? failure.paper : 'none');
const isDue = (job: Job) => job.paper === 'none' && Date.now() - job.at < FRESH_MS;

const isSameShare = (one?: TicketKey, other?: TicketKey) =>
  !!one?.orderId && one.orderId === other?.orderId && one.ticket.printer === other.ticket.printer;

/** What was meant for a printer that is gone, or that this device has not got, comes out at the counter. */
async function findPlace(printer: AnyPrinter) {
  const isAway = printer.type === PrinterType.INTEGRATED ? !(await getIntegratedPrinterDevice()) : isGone(printer);
  return (isAway ? await getBluetoothDevice() : null) ?? currentPrinter(printer);
}

/** Sends a document to where its printer stands today. */
async function deliver(printer: AnyPrinter, buffers: readonly Bytes[]) {
  try {
    await transmit(await findPlace(printer), buffers);
  } catch (failure) {
    if (paperAfter(failure) !== 'none' || !(await hasMoved(printer))) throw failure;
    await transmit(await findPlace(printer), buffers);
  }
}

/** What keeps a printer on the network from printing, if anything does. It gets nothing to print. */
const findHindrance = (printer: AnyPrinter): Promise<PaperState | null> =>
  transmit(currentPrinter(printer), []).then(() => null, paperAfter);

/**
 * The documents on their way to paper, in one line for each printer. A document leaves it when its printer has taken it
 * or a person has said so: none is lost, and none that may have come out is sent again unasked.
 */
class Outbox {
  private jobs: Job[] = [];
  private turns = new Turns();
  private loading: Promise<void> | null = null;
  /** By printer, what keeps a drawer from opening. */
  private shut = new Map<string, { printer: AnyPrinter; pulse: readonly Bytes[] }>();
  private shown: readonly PrintTrouble[] = [];
  private watchers = new Set<() => void>();
  private looks = new Map<string, ReturnType<typeof setTimeout>>();
  /** The printers that have worked when they were tried last. */
  private working = new Set<string>();
  /** On their way to the orders: what became of their tickets. */
  private news = new WeakMap<Job, Promise<unknown>>();
  kitchen: Kitchen = { renew: async () => 'same', settle: async () => {} };

  /** Brings back what the application left unfinished when it stopped. */
  load = () => (this.loading ??= this.restore());

  private async restore() {
    try {
      const stored = await DatabaseManager.getInstance().getPreference(PRINTS_WAITING);
      for (const job of JSON.parse(stored ?? '[]')) {
        const printer = readPrinter(job.printer);
        const paper = AFTER_RESTART[job.paper] ?? job.paper;
        // Earlier builds wrote down less of a ticket.
        const ticket = job.ticket?.ticket ? job.ticket : undefined;
        if (printer) this.jobs.push({ ...job, printer, paper, ticket, ownUntil: 0, isStuck: false });
      }
    } catch (failure) {
      error('Outbox/restore', failure);
    }
  }

  /** After a restart: sends what was about to be sent, and leaves the rest to the person at the device. */
  async resume() {
    await this.load();
    await Promise.all([...new Set(this.jobs.map(job => lineOf(job.printer)))].map(this.work));
  }

  /** Sends nothing more by itself. */
  rest() {
    for (const look of this.looks.values()) clearTimeout(look);
  }

  /** Writes a document down before anybody relies on it; `send` or `drop` it next. */
  async keep(printer: AnyPrinter, buffers: readonly Bytes[], ticket?: TicketKey): Promise<Job> {
    await this.load();
    const at = Date.now();
    const payload = toPayload(buffers);
    const job: Job = { printer, payload, paper: 'kept', at, since: at, ticket, ownUntil: at + OWN_MS };
    // What the order says now takes the place of what its printer could not be told before.
    const earlier = this.jobs.find(one => one.paper === 'none' && isSameShare(one.ticket, ticket));
    if (earlier) this.jobs[this.jobs.indexOf(earlier)] = Object.assign(job, { since: earlier.since });
    else this.jobs.push(job);
    await this.save();
    return job;
  }

  /** Resolves when the document is on paper or waits for a decision, and its order knows; then with what went wrong. */
  async send(job: Job): Promise<unknown> {
    job.paper = 'none';
    const failures = await this.work(lineOf(job.printer));
    await this.news.get(job);
    return failures.get(job) ?? null;
  }

  /** Whether a ticket lies here, or was sent as far as anybody knows. */
  holds = ({ id }: KitchenTicket) => this.jobs.some(job => job.ticket?.ticket.id === id);

  /** A sale without a network has become an order. */
  join(tickets: readonly KitchenTicket[], orderId: number) {
    for (const { ticket } of this.jobs)
      if (ticket && tickets.some(({ id }) => id === ticket.ticket.id)) ticket.orderId = orderId;
    return this.save();
  }

  drop(...jobs: readonly object[]) {
    this.jobs = this.jobs.filter(job => !jobs.includes(job));
    return this.save();
  }

  /**
   * For what does not wait here: a test page, or what another device has asked for. `begin` runs before the first byte
   * leaves.
   */
  sendNow = (printer: AnyPrinter, buffers: readonly Bytes[], begin: () => unknown = () => {}) =>
    this.turns.take(lineOf(printer), async () => {
      await begin();
      await deliver(printer, buffers);
    });

  /** Another device has not brought it to paper: the person at this one decides. */
  takeBack = async (printer: AnyPrinter, payload: string, paper: PaperState) => {
    await this.load();
    const since = Date.now();
    const job: Job = { printer: readPrinter(printer) ?? printer, payload, paper, at: 0, since, isStuck: true };
    this.jobs.push(job);
    this.tell();
    await this.save();
  };

  /** Opens a drawer at once or not at all: a drawer that opened later would open before somebody else. */
  async pulse(printer: AnyPrinter, pulse: readonly Bytes[]) {
    const line = lineOf(printer);
    try {
      await this.sendNow(printer, pulse);
      this.shut.delete(line);
    } catch (failure) {
      error('PrinterManager/openDrawer', failure);
      const shut = { printer, pulse };
      this.shut.set(line, shut);
      setTimeout(() => {
        if (this.shut.get(line) !== shut) return;
        this.shut.delete(line);
        this.tell();
      }, SHUT_MS);
    }
    this.tell();
  }

  retry = async ({ line, paper, jobs }: PrintTrouble) => {
    const shut = this.shut.get(line);
    if (paper === 'shut') return shut && this.pulse(shut.printer, shut.pulse);
    // It would hold the same document twice, and print both with a new roll.
    const canTell = paper === 'held' && jobs[0].printer.type === PrinterType.NETWORK;
    if (canTell && (await this.turns.take(line, () => findHindrance(jobs[0].printer))) === 'held') return;
    for (const job of this.jobs.filter(one => jobs.includes(one) && one.paper === paper)) {
      // The order takes it for printed.
      if (job.ticket && paper !== 'none') await this.kitchen.settle(job.ticket, 'failed');
      Object.assign(job, { paper: 'none', at: Date.now() });
    }
    await this.work(line);
  };

  /** They have come out after all, or nobody wants them any more. */
  dismiss = async ({ line, paper, jobs }: PrintTrouble) => {
    const drop = async () => {
      const dropped = this.jobs.filter(job => jobs.includes(job) && job.paper === paper);
      await this.drop(...dropped);
      this.tell();
      if (paper === 'none') for (const { ticket } of dropped) if (ticket) await this.kitchen.settle(ticket, 'dropped');
    };
    // One that is being tried at this moment may still come out.
    await (paper === 'none' ? this.turns.take(line, drop) : drop());
  };

  watch = (run: () => void) => {
    this.watchers.add(run);
    return () => void this.watchers.delete(run);
  };
  getTroubles = () => this.shown;

  private waitingFor = (line: string) => this.jobs.filter(job => lineOf(job.printer) === line);

  /** Neither printers on the network nor the cloud say when they are back; the other ways would ask the person each time. */
  private lookAgain(line: string) {
    clearTimeout(this.looks.get(line));
    const isWaiting = this.waitingFor(line).some(
      job => (isDue(job) || job.paper === 'held') && SILENT.includes(job.printer.type),
    );
    if (isWaiting)
      this.looks.set(
        line,
        setTimeout(() => this.work(line), LOOK_AGAIN_MS),
      );
  }

  /** Sends what has not been sent, in order; a printer that cannot be reached keeps the rest waiting. */
  work = (line: string) =>
    this.turns.take(line, async () => {
      const failures = new Map<Job, unknown>();
      const later = new Set<Job>();
      const next = () => this.waitingFor(line).find(job => isDue(job) && !later.has(job));
      for (let job = next(); job; job = next()) {
        if (!(await this.isWanted(job))) {
          later.add(job);
          continue;
        }
        job.paper = 'sending';
        await this.save();
        let isOut = true;
        try {
          await deliver(job.printer, fromPayload(job.payload));
          this.jobs = this.jobs.filter(other => other !== job);
          this.working.add(line);
        } catch (failure) {
          failures.set(job, failure);
          job.paper = paperAfter(failure);
          isOut = job.paper !== 'none';
          this.working.delete(line);
          // By the time that the printer is back, the orders of those that wait may have changed.
          for (const waiting of this.waitingFor(line)) waiting.ownUntil = 0;
        }
        // The next document need not wait until the cloud has heard of it.
        if (job.ticket) {
          const ticket = { ...job.ticket.ticket, isStuck: failures.has(job) };
          const told = this.kitchen.settle({ ...job.ticket, ticket }, isOut ? 'printed' : 'failed');
          this.news.set(job, told);
        }
        if (!isOut) break;
      }
      if (!failures.size) await this.lookForPaper(line);
      for (const job of this.waitingFor(line)) job.isStuck = job.paper !== 'kept';
      this.tell();
      this.lookAgain(line);
      await this.save();
      return failures;
    });

  /** With a new roll, a printer prints what it holds before it answers. One that was switched off has forgotten it. */
  private async lookForPaper(line: string) {
    const held = this.waitingFor(line).filter(job => job.paper === 'held');
    if (!held.length || held[0].printer.type !== PrinterType.NETWORK) return;
    const hindrance = this.working.has(line) ? null : await findHindrance(held[0].printer);
    if (!hindrance) this.jobs = this.jobs.filter(job => !held.includes(job));
    else if (hindrance === 'none') for (const job of held) job.paper = 'unsure';
  }

  /** A ticket that has waited says what is to be made now, or nothing any more. */
  private async isWanted(job: Job): Promise<boolean> {
    if (!job.ticket || Date.now() < (job.ownUntil ?? 0)) return true;
    const now = await this.kitchen.renew(job.ticket, job.printer);
    if (now === 'gone') this.jobs = this.jobs.filter(other => other !== job);
    if (typeof now === 'object') {
      const { document, ticket } = now;
      Object.assign(job, { payload: toPayload(document), ticket, ownUntil: Date.now() + OWN_MS });
    }
    return now === 'same' || typeof now === 'object';
  }

  private async save() {
    const store = DatabaseManager.getInstance();
    if (this.jobs.length) await store.setPreference(PRINTS_WAITING, JSON.stringify(this.jobs));
    else await store.removePreference(PRINTS_WAITING);
  }

  /** One message for each printer: first what it has not received, then what somebody has to look at. */
  private findTroubles(): PrintTrouble[] {
    const lines = [...new Set(this.jobs.map(job => lineOf(job.printer)))];
    const ofPaper = lines.flatMap((line): PrintTrouble[] => {
      const all = this.waitingFor(line).filter(job => job.isStuck);
      const paper = (['none', 'held', 'unsure'] as const).find(state => all.some(job => job.paper === state));
      if (!paper) return [];
      const jobs = all.filter(job => job.paper === paper);
      const dishes = jobs.flatMap(({ ticket }) => ticket?.ticket.lines ?? []);
      return [
        {
          line,
          name: currentPrinter(all[0].printer).name ?? '',
          paper,
          isLate: paper === 'none' && this.working.has(line),
          count: jobs.length,
          since: Math.min(...jobs.map(job => job.since ?? job.at)),
          dishes: jobs.every(({ ticket }) => ticket) ? dishes : null,
          jobs,
        },
      ];
    });
    const ofDrawers = [...this.shut].map(([line, shut]): PrintTrouble => {
      const { name } = shut.printer;
      return { line, name: name ?? '', paper: 'shut', isLate: false, count: 1, since: 0, dishes: null, jobs: [shut] };
    });
    return [...ofDrawers, ...ofPaper];
  }

  private tell() {
    // Whoever has put a message aside has read it: it stays the same one until it says something else.
    const isSame = (one: PrintTrouble) => (other: PrintTrouble) =>
      one.line === other.line &&
      one.paper === other.paper &&
      one.isLate === other.isLate &&
      one.count === other.count &&
      one.jobs.every((job, at) => job === other.jobs[at]);
    this.shown = this.findTroubles().map(trouble => this.shown.find(isSame(trouble)) ?? trouble);
    for (const run of this.watchers) run();
  }
}

export const outbox = new Outbox();
handedOver.giveBack = outbox.takeBack;
