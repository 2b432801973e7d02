import { SoundManager, SoundType } from '@/features/workstations/SoundManager';
import { WorkstationManager } from '@/features/workstations/WorkstationManager';
import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { sleep } from '@/foundation/requests';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import {
  type OrderWorkstationTask,
  OrderWorkstationTaskStatus as Status,
} from '@/models/workstations/OrderWorkstationTask';
import type { Sql } from '@/platform/sqlite/contract';
import { CommandInDoubt, TunnelManager } from '../TunnelManager/TunnelManager';

type TaskId = OrderWorkstationTask['id'];

/** What became of a command: it is being sent, it runs, it never began, or nobody knows. */
export type Outcome = 'sending' | 'running' | 'failed' | 'unsure';

/** A wash whose command has left, until both the tunnel and the cloud know of it. */
export interface StartedWash {
  taskId: TaskId;
  stationId: unknown;
  name: string | null;
  /** The order, and the plate where one is known. */
  about: string;
  numbers: number[];
  outcome: Outcome;
  /** The cloud counts it as done. */
  isReported: boolean;
}

/** The programme of a wash is not known here, so nothing has been started. */
export class ProgrammeUnknown extends Error {}

const PROGRAMME_MS = 2_000;

const onDisk = <Result>(work: (sql: Sql) => Promise<Result>) => DatabaseManager.getInstance().withAppDatabase(work);

/** Starts washes. Each is on the device's disk before its command leaves, so that none is lost or run twice. */
export class StartedWashes {
  list: readonly StartedWash[] = [];
  /** Before that nobody can say what may be started. */
  isLoaded = false;
  /** One command after the other. */
  private commanding: TaskId = null;
  private reporting: { taskId: TaskId; end: Promise<boolean> } | null = null;

  constructor(private readonly changed: () => void) {}

  /** After a power cut nobody knows what became of a command that was being sent. */
  async load(stationId: unknown) {
    const rows = await onDisk(sql => sql.all<{ wash: string }>('SELECT wash FROM StartedWashes;'));
    this.list = rows
      .map(({ wash }): StartedWash => JSON.parse(wash))
      .filter(wash => wash.stationId === stationId)
      .map(wash => (wash.outcome === 'sending' ? { ...wash, outcome: 'unsure' } : wash));
    this.isLoaded = true;
    this.changed();
  }

  private async keep(wash: StartedWash) {
    const values = [String(wash.taskId), JSON.stringify(wash)];
    await onDisk(sql => sql.run('INSERT OR REPLACE INTO StartedWashes (taskId, wash) VALUES (?, ?);', values));
    const isKnown = !!this.find(wash.taskId);
    this.list = isKnown ? this.list.map(one => (one.taskId === wash.taskId ? wash : one)) : [...this.list, wash];
    this.changed();
  }

  private async forget(taskId: TaskId) {
    await onDisk(sql => sql.run('DELETE FROM StartedWashes WHERE taskId = ?;', [String(taskId)]));
    this.list = this.list.filter(wash => wash.taskId !== taskId);
    this.changed();
  }

  find = (taskId: TaskId) => this.list.find(wash => String(wash.taskId) === String(taskId));
  isCommanding = (taskId: TaskId) => this.commanding === taskId;

  // What people do -------------------------------------------------------------------------------------------------------

  /** A second press while a command is on its way does nothing, and answers nothing. */
  private async alone<Answer>(taskId: TaskId, work: () => Promise<Answer>): Promise<Answer | undefined> {
    if (this.commanding !== null) return;
    this.commanding = taskId;
    this.changed();
    try {
      // Two reports that overtake each other would leave the wrong one standing.
      if (this.reporting?.taskId === taskId) await this.reporting.end;
      return await work();
    } finally {
      this.commanding = null;
      this.changed();
      void this.reportAll();
    }
  }

  /**
   * Fails with `ProgrammeUnknown` where nothing can be started. The cloud lets one screen start it: it answers `gone` when
   * another one was first, or the money went back. `isOpen` is the last that is known, for while the cloud is silent.
   */
  start = (task: OrderWorkstationTask, about: string, isOpen = () => true) =>
    this.alone(task.id, async (): Promise<Outcome | 'gone' | undefined> => {
      if (this.find(task.id)) return;
      const { id: taskId, workstationId: stationId, name } = task;
      const numbers = await this.findProgramme(task);
      const wash: StartedWash = { taskId, stationId, name, about, numbers, outcome: 'sending', isReported: false };
      await this.keep(wash);
      const isTaken = await WorkstationManager.getInstance().takeTask(taskId);
      if (isTaken ?? isOpen()) return this.send({ ...wash, isReported: isTaken === true });
      await this.forget(taskId);
      return 'gone';
    });

  /** The command alone. */
  sendAgain = ({ taskId }: StartedWash) =>
    this.alone(taskId, async () => {
      const wash = this.find(taskId);
      return wash && this.send({ ...wash, outcome: 'sending' });
    });

  /** Somebody has looked: it runs. */
  confirm = ({ taskId }: StartedWash) =>
    this.alone(taskId, async () => {
      const wash = this.find(taskId);
      if (wash) await this.keep({ ...wash, outcome: 'running' });
    });

  /** The car waits again. Answers whether the cloud has taken it. */
  putBack = ({ taskId }: StartedWash) =>
    this.alone(taskId, async () => {
      const isTaken = await WorkstationManager.getInstance().updateTaskStatus([taskId], Status.PREPARING);
      if (isTaken) await this.forget(taskId);
      return isTaken;
    });

  // The command ----------------------------------------------------------------------------------------------------------

  /** As the back office has it now, or as it was last known. */
  private async findProgramme({ tagId }: OrderWorkstationTask) {
    if (!tagId) return [];
    const manager = WorkstationManager.getInstance();
    await Promise.race([manager.loadTags(), sleep(PROGRAMME_MS)]);
    const tag = manager.getTag(tagId);
    if (!tag) throw new ProgrammeUnknown(`Tag ${tagId} is not known`);
    return tag.getCommandNumbers();
  }

  private async send(wash: StartedWash) {
    await this.keep(wash);
    const { taskId, numbers } = wash;
    opsLog(LogAction.ORDER, 'execute_tunnel_command', { taskId, commandNumbers: numbers });
    const outcome = await this.command(numbers);
    await this.keep({ ...wash, outcome });
    const { BEEP_CANCEL, BEEP_POSITIVE } = SoundType;
    // Else it is heard when the cloud has been told.
    if (outcome !== 'running' || wash.isReported)
      SoundManager.getInstance().play(outcome === 'running' ? BEEP_POSITIVE : BEEP_CANCEL);
    return outcome;
  }

  private async command(numbers: number[]): Promise<Outcome> {
    try {
      if (numbers.length) await TunnelManager.getInstance().execute(numbers);
      return 'running';
    } catch (failure) {
      error('StartedWashes/command', failure);
      return failure instanceof CommandInDoubt ? 'unsure' : 'failed';
    }
  }

  // The cloud ------------------------------------------------------------------------------------------------------------

  /** Tells the cloud what it has not heard yet. What fails now is told at the next occasion. */
  async reportAll() {
    if (this.reporting) return;
    for (;;) {
      const wash = this.list.find(
        one =>
          one.outcome !== 'sending' && !this.isCommanding(one.taskId) && (!one.isReported || one.outcome === 'running'),
      );
      if (!wash) return;
      this.reporting = { taskId: wash.taskId, end: this.report(wash) };
      const isDone = await this.reporting.end;
      this.reporting = null;
      if (!isDone) return;
    }
  }

  private async report({ taskId, outcome, isReported }: StartedWash) {
    const isRunning = outcome === 'running';
    try {
      const manager = WorkstationManager.getInstance();
      if (!isReported && !(await manager.updateTaskStatus([taskId], Status.COMPLETED, isRunning))) return false;
      if (isRunning) await this.forget(taskId);
      else await this.keep({ ...this.find(taskId)!, isReported: true });
      return true;
    } catch (failure) {
      error('StartedWashes/report', failure);
      return false;
    }
  }
}
