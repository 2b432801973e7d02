import { within } from '@/foundation/attempts';
import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { OrderWorkstationTask, OrderWorkstationTaskStatus as Status } from '@/models/workstations/OrderWorkstationTask';
import { type Workstation, WorkstationType } from '@/models/workstations/Workstation';
import { backend } from '@/platform/backend';
import type { Condition, HostedDocument, HostedFailure } from '@/platform/backend/contract';
import { SoundManager, SoundType } from './SoundManager';
import { applyAnswer, applyNews, isForgotten } from './taskChanges';

/** What nobody has touched for so long is not waited for any more. */
const STALE_MS = 12 * 60 * 60 * 1000;
const PAGE_SIZE = 200;
/** Writes that go together. */
const BATCH_SIZE = 400;
const BATCH_MS = 60_000;
const AGAIN_MS = 10_000;

const OPEN = [Status.PENDING, Status.PREPARING];

/** Changes many documents, a batch after the other. */
async function updateAll(operation: string, paths: readonly string[], fields: object) {
  for (let from = 0; from < paths.length; from += BATCH_SIZE)
    await within(operation, BATCH_MS, () =>
      backend.documents.transaction(async transaction => {
        for (const path of paths.slice(from, from + BATCH_SIZE)) transaction.update(path, { ...fields });
      }),
    );
}

const readTask = ({ id, data }: HostedDocument) => new OrderWorkstationTask().deserialize({ ...data, id });

/** The live tasks of one station. After a lost connection, or a restart, it is told all of them anew. */
export class TaskFeed {
  tasks: OrderWorkstationTask[] = [];
  private readonly collection: string;
  /** It hears of what has changed since then. */
  private since: Date;
  private stopListening: (() => void) | null = null;
  private again: ReturnType<typeof setTimeout> | null = null;
  /** What was there before does not sound. */
  private isFirst = true;
  private resetting = new Set<string>();

  constructor(
    private readonly station: Workstation,
    private readonly changed: () => void,
    private readonly answered: (failure: HostedFailure | null) => void,
  ) {
    this.collection = `workstations/${station.id}/tasks`;
    this.since = new Date(Date.now() - STALE_MS);
  }

  /** A paid wash is found days later. */
  private get keepsAll() {
    return this.station.type === WorkstationType.TUNNEL_DISPLAY;
  }

  start() {
    this.listen();
    if (!this.keepsAll) this.cancelStaleTasks().catch(failure => error('WorkstationManager/cancelStaleTasks', failure));
  }

  stop() {
    this.stopListening?.();
    this.stopListening = null;
    if (this.again) clearTimeout(this.again);
  }

  private listen = () => {
    // What is off is kept for a day, so that it can be heard.
    const where: Condition[] = [
      ['status', 'in', [...OPEN, Status.CANCELED]],
      ...(this.keepsAll ? [] : [['updatedAt', '>', this.since] satisfies Condition]),
    ];
    this.stopListening = backend.documents.listenToQuery({ collection: this.collection, where }, this.hear, failure => {
      error('WorkstationManager/taskListener', failure);
      this.answered(failure);
      this.again = setTimeout(this.listen, AGAIN_MS);
    });
  };

  private hear = (documents: HostedDocument[]) => {
    this.answered(null);
    const { tasks, hasMore, hasCanceled } = applyNews(this.tasks, documents.map(readTask));
    this.tasks = tasks;
    opsLog(LogAction.ORDER, 'workstationmanager_tasks', { count: tasks.length });
    if (!this.isFirst) {
      if (hasCanceled) SoundManager.getInstance().play(SoundType.BEEP_CANCEL);
      if (hasMore) SoundManager.getInstance().play(SoundType.BEEP_UPDATE);
    }
    this.isFirst = false;
    this.changed();
    this.resetChangedFlags(documents).catch(failure => error('WorkstationManager/resetChangedFlag', failure));
  };

  take(answered: OrderWorkstationTask[]) {
    this.tasks = applyAnswer(this.tasks, answered);
    this.changed();
  }

  /** Tells that the station knows of the latest changes. */
  private async resetChangedFlags(documents: HostedDocument[]) {
    const news = documents.filter(({ path, data }) => (data?.changed || data?.silent) && !this.resetting.has(path));
    const paths = news.map(({ path }) => path);
    for (const path of paths) this.resetting.add(path);
    try {
      await updateAll('WorkstationManager/resetChangedFlags', paths, { changed: false, silent: false });
    } finally {
      for (const path of paths) this.resetting.delete(path);
    }
  }

  /** What waits for longer than usual, and rightly so, is heard of, too. */
  private listenFrom(since: Date) {
    if (!this.stopListening || since >= this.since) return;
    this.stop();
    this.since = since;
    this.isFirst = true;
    this.listen();
  }

  private async cancelStaleTasks() {
    const { since } = this;
    const stale: string[] = [];
    let oldest = since;
    let after = '';
    for (;;) {
      const page = await backend.documents.find({
        collection: this.collection,
        where: [['status', 'in', OPEN]],
        after,
        limit: PAGE_SIZE,
      });
      for (const document of page) {
        const { updatedAt } = document.data ?? {};
        if (!updatedAt || isForgotten(readTask(document), since)) stale.push(document.path);
        else if (updatedAt < oldest) oldest = new Date(Number(updatedAt) - 1);
      }
      if (page.length < PAGE_SIZE) break;
      after = page.at(-1)!.id;
    }
    // In this order: what is given up is not shown for a moment.
    try {
      await this.cancel(stale);
    } finally {
      this.listenFrom(oldest);
    }
  }

  private async cancel(stale: string[]) {
    if (!stale.length) return;
    opsLog(LogAction.ORDER, 'workstationmanager_cancelstaletasks', { count: stale.length });
    const fields = { status: Status.CANCELED, cancelledAt: new Date(), changed: false, silent: true };
    await updateAll('WorkstationManager/cancelStaleTasks', stale, fields);
  }
}
