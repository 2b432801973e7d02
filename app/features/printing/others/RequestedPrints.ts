import { error } from '@/foundation/logs/errors';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { PrintFailure } from '../queue/PrintFailure';

/** How a request has ended, as its sender hears it. */
export interface Outcome {
  status: 'completed' | 'failed';
  /** After a failure, what may be on paper all the same. */
  paper: PrintFailure['paper'] | null;
}

/** What this device knows of a request: it is being printed, or how that has ended. */
type Note = 'printing' | Outcome;

const { PRINTS_FOR_OTHERS } = ApplicationPreference;
const AGAIN_MS = 30_000;

const printed: Outcome = { status: 'completed', paper: null };
/** The device has stopped in the middle: only who looks at the paper can say what came out. */
const cutOff: Outcome = { status: 'failed', paper: 'unsure' };
const failed = (failure: unknown): Outcome => ({
  status: 'failed',
  paper: failure instanceof PrintFailure ? failure.paper : 'none',
});

interface Work {
  /** Brings it to paper; `begin` has to run before the first byte leaves. */
  print: (begin: () => Promise<void>) => Promise<unknown>;
  report: (outcome: Outcome) => Promise<unknown>;
}

/**
 * What other devices want on paper, each once, however often it is asked for and whenever this device restarts. That a
 * print begins is on the disk before the printer hears of it, and stays there until its sender knows how it has ended.
 */
export class RequestedPrints {
  private notes = new Map<string, Note>();
  private loading: Promise<void> | null = null;
  /** Those that are being dealt with now. */
  private readonly busy = new Set<string>();
  private readonly agains = new Set<ReturnType<typeof setTimeout>>();

  private load = () => (this.loading ??= this.restore());

  private async restore() {
    try {
      const stored = await DatabaseManager.getInstance().getPreference(PRINTS_FOR_OTHERS);
      this.notes = new Map(Object.entries(JSON.parse(stored ?? '{}')));
    } catch (failure) {
      error('RequestedPrints/restore', failure);
    }
  }

  private async note(id: string, note: Note | null) {
    if (note) this.notes.set(id, note);
    else this.notes.delete(id);
    const store = DatabaseManager.getInstance();
    if (this.notes.size) await store.setPreference(PRINTS_FOR_OTHERS, JSON.stringify(Object.fromEntries(this.notes)));
    else await store.removePreference(PRINTS_FOR_OTHERS);
  }

  isBusyWith = (id: string) => this.busy.has(id);

  /** Prints a request, or only repeats how it has ended. */
  async handle(id: string, work: Work) {
    if (this.busy.has(id)) return;
    this.busy.add(id);
    try {
      await this.load();
      const outcome = await this.settle(id, work);
      await work.report(outcome);
      await this.note(id, null);
      this.busy.delete(id);
    } catch (failure) {
      error('RequestedPrints/report', failure);
      this.busy.delete(id);
      this.lookAgain(() => this.handle(id, work));
    }
  }

  private async settle(id: string, { print }: Work): Promise<Outcome> {
    const known = this.notes.get(id);
    if (known) return known === 'printing' ? cutOff : known;
    const outcome = await print(() => this.note(id, 'printing')).then(
      () => printed,
      failure => {
        error('RequestedPrints/print', failure);
        return failed(failure);
      },
    );
    await this.note(id, outcome);
    return outcome;
  }

  private lookAgain(work: () => unknown) {
    const timer = setTimeout(() => {
      this.agains.delete(timer);
      work();
    }, AGAIN_MS);
    this.agains.add(timer);
  }

  /** Prints that are under way still finish. */
  rest() {
    for (const timer of this.agains) clearTimeout(timer);
    this.agains.clear();
  }
}

/** One for the whole device: whoever asks it, and in whichever role. */
export const requestedPrints = new RequestedPrints();
