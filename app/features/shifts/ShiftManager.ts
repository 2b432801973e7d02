import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import { EventManager, EventType, type Subscriber } from '@/foundation/EventManager';
import { shownIn } from '@/foundation/format/clock';
import { zoneOfShop } from '@/foundation/format/shopDays';
import { error } from '@/foundation/logs/errors';
import { noneIfNotFound } from '@/foundation/logs/ServerError';
import { WEEK_DAYS } from '@/models/schedules/WeeklyHours';
import type { Shift, ShiftEntry } from '@/models/team/Shift';
import { type ShiftRecord, ShiftRecordStatus } from '@/models/team/ShiftRecord';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { provideShifts } from '@/shell/root/headerHost';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

const api = () => ConnectionManager.getInstance(TeamApi);

const minutesOf = (time: string) => {
  const [hours, minutes] = time.split(':').map(Number);
  return hours * 60 + minutes;
};

/** The working hours of whoever is signed in, and whether she has clocked in. */
export class ShiftManager {
  private static instance: ShiftManager | null = null;
  static getInstance() {
    return (ShiftManager.instance ??= new ShiftManager());
  }

  private shift: Shift | null = null;
  private record: ShiftRecord | null = null;
  private subscriptions: Subscriber[] = [];
  private clocking: Promise<void> | null = null;

  initialize() {
    const events = EventManager.getInstance();
    if (!this.subscriptions.length)
      this.subscriptions = [
        events.subscribeEvent(EventType.USER_LOGOUT, () => this.forget()),
        // Settings and the header offer to clock to whoever has a shift.
        events.subscribeEvent(EventType.USER_LOAD_SOFT, () => {
          this.loadData().catch(failure => error('ShiftManager/loadData', failure));
        }),
      ];
    provideShifts({
      canClockOut: async () =>
        (await this.retrieveRequiredStatus()) === ShiftRecordStatus.CLOSED && !this.record?.isExtraordinary(),
      needsCashCount: () => this.requireCashReconciliation(),
      clockOut: () => this.processShiftRecord(),
    });
  }

  release() {
    for (const subscription of this.subscriptions.splice(0)) subscription.unsubscribe();
    provideShifts(null);
    this.forget();
  }

  private forget() {
    this.shift = null;
    this.record = null;
  }

  private get member() {
    const member = ApplicationManager.getInstance().resolveEntity()?.businessUser;
    return member?.shiftId || this.record?.isOpen() ? (member ?? null) : null;
  }

  /** Asks the server. Members without a shift do not clock in. */
  async loadData(): Promise<void> {
    const { member } = this;
    if (!member) {
      this.forget();
      return;
    }
    const { businessId, userId, shiftId } = member;
    const [shift, record] = await Promise.all([
      // Its members still name one that was deleted.
      shiftId && api().retrieveBusinessShift(businessId, shiftId).catch(noneIfNotFound),
      api().retrieveBusinessShiftRecord(businessId, userId),
    ]);
    // Somebody else may have taken over the device meanwhile.
    if (this.member?.userId !== userId || this.member.businessId !== businessId) return;
    this.shift = shift || null;
    this.record = record;
  }

  getShift = () => this.shift;
  getShiftRecord = () => this.record;

  /** Whoever has clocked in can clock out, whatever has become of her shift since. */
  clocks() {
    return this.shift?.clockInClockOut === true || this.record?.isOpen() === true;
  }

  /** What the clocks show by which her hours are written. */
  private now() {
    return shownIn(this.shift?.timezone ?? zoneOfShop(), new Date());
  }

  hasRotatingRowToday(): boolean {
    const today = WEEK_DAYS[(this.now().getDay() + 6) % 7];
    return !!this.shift?.isRotating() && !!this.shift.scheduleEntries?.[today]?.length;
  }

  /** The hours of a rotating shift for which she may clock in now; early comers count. */
  getClockPickEntries(): ShiftEntry[] {
    const { shift } = this;
    if (!shift?.isRotating()) return [];
    const now = this.now();
    const running = shift.getInRangeEntries(now);
    const time = now.getHours() * 60 + now.getMinutes();
    const today = shift.scheduleEntries?.[WEEK_DAYS[(now.getDay() + 6) % 7]] ?? [];
    const soon = today.filter(({ start }) => {
      const wait = minutesOf(start) - time;
      return wait > 0 && wait <= (shift.earlyClockInMinutes ?? 0);
    });
    return [...running, ...soon];
  }

  /** Her hours have begun, and she has not. */
  needToClockIn(): boolean {
    const { record } = this;
    const waits = record?.status === ShiftRecordStatus.NONE || record?.status === ShiftRecordStatus.ABSENT;
    return this.clocks() && waits && (record.scheduledStartTime !== null || this.getClockPickEntries().length > 0);
  }

  /** Whether the cash is counted before the shift ends. */
  requireCashReconciliation(): boolean {
    const counts = this.shift?.requiresCashReconciliation === true && canOpen(Screens.CASH_RECONCILIATION_DETAIL);
    return counts && this.record?.isOpen() === true;
  }

  /** What the record has to become next, by what the server knows now. */
  async retrieveRequiredStatus(): Promise<ShiftRecordStatus> {
    await this.loadData();
    if (this.record?.isOpen()) return ShiftRecordStatus.CLOSED;
    return this.needToClockIn() ? ShiftRecordStatus.OPEN : ShiftRecordStatus.NONE;
  }

  /** Clocks in or out, for hours that she has picked if there were several. A second press joins the first. */
  processShiftRecord(entry?: ShiftEntry | null): Promise<void> {
    this.clocking ??= this.clock(entry).finally(() => {
      this.clocking = null;
    });
    return this.clocking;
  }

  private async clock(entry?: ShiftEntry | null) {
    const { member } = this;
    if (!member) throw new Error('This member has no shift');
    const wasOpen = this.record?.isOpen() ?? false;
    await this.loadData();
    // The server turns in into out: if she has clocked on another device, there is nothing left to do here.
    if ((this.record?.isOpen() ?? false) === wasOpen) {
      await api().processShiftRecord(member.businessId, member.userId, entry);
      await this.loadData();
    }
    EventManager.getInstance().dispatchEvent(EventType.SHIFT_CLOCK_CHANGED);
  }
}
