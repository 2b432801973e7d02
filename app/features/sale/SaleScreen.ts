import type { OrderManager } from '@/features/draft/OrderManager';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import type { DialogOptions } from '@/ui/dialogs/DialogComponent';
import type { ToastKind } from '@/ui/dialogs/ToastCard';

/** What the parts of a sale, its customer, discounts and ending, may ask of the screen around them. */
export interface SaleScreen {
  readonly props: Pick<ScreenProps<{ orderId?: number }>, 'navigation' | 'route'>;
  /** Changes the order in progress and shows it, with new totals where they are due. */
  change(run: (order: OrderManager) => void): void;
  /** Goes on to the catalog when nothing is sold yet, unless it stands beside the cart anyway. */
  openCatalog(): void;
  /** Hands over what the catalog still holds back. False: it cannot be sold, and the cashier is told why. */
  flush(): boolean;
  ask(options: DialogOptions): void;
  say(text: string, kind?: ToastKind): void;
  /** Runs a command under the overlay, once at a time, and shows its failure. */
  act<T>(tag: string, run: () => Promise<T>, done?: (answer: T) => void): Promise<void>;
}
