import { within } from '@/foundation/attempts';
import { error } from '@/foundation/logs/errors';
import { type OrderProgress, WorkstationOrderStatus } from '@/models/workstations/Workstation';
import { backend } from '@/platform/backend';
import type { HostedDocument, HostedFailure } from '@/platform/backend/contract';

const CHECK_MS = 60_000;
/** How long an order that is ready stands on the board. */
const SHOWN_MS = 600_000;
const WRITE_MS = 10_000;
const AGAIN_MS = 10_000;

/** Whether people have had time enough to see that it is ready. */
export const wasSeen = ({ orderStatus, completedAt }: OrderProgress, now: number) =>
  orderStatus === WorkstationOrderStatus.COMPLETED && !!completedAt && completedAt.getTime() < now - SHOWN_MS;

/** How far the orders are, for the customers of one board. */
export class StatusBoard {
  orders: OrderProgress[] = [];
  private readonly collection: string;
  private stopListening: (() => void) | null = null;
  private timer: ReturnType<typeof setInterval> | null = null;
  private again: ReturnType<typeof setTimeout> | null = null;

  constructor(
    stationId: unknown,
    private readonly changed: () => void,
    private readonly answered: (failure: HostedFailure | null) => void,
  ) {
    this.collection = `workstations/${stationId}/statuses`;
  }

  start() {
    this.timer = setInterval(this.check, CHECK_MS);
    this.listen();
  }

  stop() {
    this.stopListening?.();
    if (this.timer) clearInterval(this.timer);
    if (this.again) clearTimeout(this.again);
  }

  private listen = () => {
    this.stopListening = backend.documents.listenToQuery(
      { collection: this.collection, where: [['displayed', '==', false]] },
      this.hear,
      failure => {
        error('WorkstationManager/statusListener', failure);
        this.answered(failure);
        this.again = setTimeout(this.listen, AGAIN_MS);
      },
    );
  };

  private hear = (documents: HostedDocument[]) => {
    this.answered(null);
    this.orders = documents.map(({ data }) => data as unknown as OrderProgress);
    void this.check();
  };

  /** Takes off what has been ready for long, and says so, that no restart brings it back. */
  private check = async () => {
    const now = Date.now();
    const seen = this.orders.filter(order => wasSeen(order, now));
    this.orders = this.orders.filter(order => !seen.includes(order));
    this.changed();
    for (const { orderId } of seen) {
      try {
        await within('WorkstationManager/markDisplayed', WRITE_MS, () =>
          backend.documents.update(`${this.collection}/${orderId}`, { displayed: true }),
        );
      } catch (failure) {
        error('WorkstationManager/statusCheckTimer', failure);
      }
    }
  };
}
