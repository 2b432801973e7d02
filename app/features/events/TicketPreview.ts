import type { TicketTotals } from '@/api/events';
import { error } from '@/foundation/logs/errors';

export interface PreviewState {
  /** None while nothing is chosen, and when nobody could work it out. */
  totals: TicketTotals | null;
  /** Another answer is on its way. */
  pricing: boolean;
  unpriced: boolean;
}

/**
 * What the chosen tickets cost. One question is asked at a time; whatever is chosen meanwhile is asked about together, so
 * that quick fingers cost two questions. An answer never stands beside a choice that it was not about.
 */
export class TicketPreview {
  private isAsking = false;
  private isStale = false;

  constructor(
    private readonly ask: () => Promise<TicketTotals | null>,
    private readonly show: (state: PreviewState) => void,
  ) {}

  renew = async () => {
    this.isStale = true;
    if (this.isAsking) return;
    this.isAsking = true;
    let totals: TicketTotals | null = null;
    let unpriced = false;
    this.show({ totals, pricing: true, unpriced });
    while (this.isStale) {
      this.isStale = false;
      try {
        totals = await this.ask();
        unpriced = false;
      } catch (failure) {
        error('EventReservationCreateView/loadCalculations', failure);
        totals = null;
        unpriced = true;
      }
    }
    this.isAsking = false;
    this.show({ totals, pricing: false, unpriced });
  };
}
