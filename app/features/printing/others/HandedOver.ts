import { ConnectionManager } from '@/api/ConnectionManager';
import { DisplaysApi } from '@/api/displays';
import { isRefused } from '@/foundation/attempts';
import { error } from '@/foundation/logs/errors';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { newUuid } from '@/foundation/uuid';
import type { Printer } from '@/models/devices/Printer';
import { backend } from '@/platform/backend';
import type { HostedDocument } from '@/platform/backend/contract';
import { type PaperState, PrintFailure } from '../queue/PrintFailure';

interface Job {
  /** Makes one request of however many tries to leave it with the cloud. */
  key: string;
  at: number;
  printer: Printer;
  payload: string;
  /** The request that says how it goes; none until the cloud has answered. */
  path: string | null;
}

const { PRINTS_HANDED_OVER } = ApplicationPreference;
const DAY_MS = 24 * 60 * 60_000;
/** Somebody who tries a printer stands before it. */
const TRIAL_MS = 10_000;

const PAPER: Record<string, PaperState | null> = { completed: null, canceled: null, failed: 'none' };

/** What is known of the paper once the request has ended; nothing before. */
function paperIn({ data }: HostedDocument): PaperState | null | undefined {
  if (!data) return 'unsure';
  const { status, paper } = data as { status: string; paper?: PaperState | null };
  return paper ?? PAPER[status];
}

/**
 * Documents that another device prints when it gets to it. Nobody waits for that here, and what does not come out there is
 * told here, where somebody wanted it.
 */
class HandedOver {
  private jobs: Job[] = [];
  private loading: Promise<void> | null = null;
  private readonly listeners = new Map<Job, () => void>();
  private readonly trials = new Map<Job, (paper: PaperState | null) => void>();
  /** Takes what the other device could not print. */
  giveBack: (printer: Printer, payload: string, paper: PaperState) => unknown = () => {};

  private load = () => (this.loading ??= this.restore());

  private async restore() {
    try {
      const stored = await DatabaseManager.getInstance().getPreference(PRINTS_HANDED_OVER);
      const jobs: Job[] = JSON.parse(stored ?? '[]');
      this.jobs = jobs.filter(({ path, at }) => path || Date.now() - at < DAY_MS);
    } catch (failure) {
      error('HandedOver/restore', failure);
    }
  }

  private async save() {
    const store = DatabaseManager.getInstance();
    if (this.jobs.length) await store.setPreference(PRINTS_HANDED_OVER, JSON.stringify(this.jobs));
    else await store.removePreference(PRINTS_HANDED_OVER);
  }

  private drop(job: Job) {
    this.listeners.get(job)?.();
    this.listeners.delete(job);
    this.jobs = this.jobs.filter(one => one !== job);
    return this.save();
  }

  /** Resolves when the cloud has the document. After a failure, the next try of the same one is no second request. */
  async send(businessId: number, proxyId: string, printer: Printer, payload: string) {
    await this.load();
    const isSame = (one: Job) => !one.path && one.payload === payload && one.printer.reference === printer.reference;
    let job = this.jobs.find(isSame);
    if (!job) {
      job = { key: newUuid(), at: Date.now(), printer, payload, path: null };
      this.jobs.push(job);
      await this.save();
    }
    try {
      const client = ConnectionManager.getInstance(DisplaysApi).withKey(job.key);
      job.path = `proxyDevices/${proxyId}/requests/${await client.printProxyDevice(businessId, proxyId, payload)}`;
    } catch (failure) {
      if (!isRefused(failure)) throw new PrintFailure(String((failure as Error).message));
      await this.drop(job);
      throw failure;
    }
    await this.save();
    this.listen(job);
  }

  /** For whoever has signed in now: the listeners of the one before her have ended. */
  async follow() {
    await this.load();
    for (const job of this.jobs) this.listen(job);
  }

  private listen(job: Job) {
    this.listeners.get(job)?.();
    if (!job.path) return;
    const lost = (failure: unknown) => {
      error('HandedOver/listen', failure);
      this.listeners.delete(job);
    };
    const stop = backend.documents.listen(job.path, document => void this.hear(job, document), lost);
    this.listeners.set(job, stop);
  }

  private async hear(job: Job, document: HostedDocument) {
    const paper = paperIn(document);
    if (paper === undefined || !this.jobs.includes(job)) return;
    const trial = this.trials.get(job);
    if (trial) trial(paper);
    else if (paper) await this.giveBack(job.printer, job.payload, paper);
    await this.drop(job);
  }

  /** Waits until the last document for this printer is on paper. One that nobody has begun by then is called off. */
  async tryOut(printer: Printer) {
    const job = this.jobs.findLast(one => one.printer.reference === printer.reference);
    if (!job?.path) return;
    const { path } = job;
    const paper = await new Promise<PaperState | null>(resolve => {
      this.trials.set(job, resolve);
      setTimeout(() => this.callOff(path).then(resolve, () => resolve('unsure')), TRIAL_MS);
    });
    this.trials.delete(job);
    if (paper) throw new PrintFailure('The other device has not printed it', paper);
  }

  private callOff = (path: string) =>
    backend.documents.transaction<PaperState>(async documents => {
      const { data } = await documents.get(path);
      if (data?.status !== 'none') return 'unsure';
      documents.update(path, { status: 'canceled' });
      return 'none';
    });
}

export const handedOver = new HandedOver();
